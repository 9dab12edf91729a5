/*
 * Slides a notice in and out along Y and counts down to the update. Each call of DataUpdateHandler
 * starts the countdown afresh from the server's figure, and its ticks write to the Timer of the
 * derived class until EndCountdown is called. Show and ForceHide work apart from that, both
 * through Move. A derived class that overrides Created has to call the base, which ends the
 * countdown with the node.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Game.Server.UpdateNotice;

/// <summary>Something that slides out from behind the counters and tells how long it is until the update.</summary>
public abstract class UpdateInfoView : Node
{
    public const float MoveTime = 0.3f;

    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    /// <summary>
    /// Disposes the old subscription when it gets a new one, so no two countdowns write to the same
    /// label.
    /// </summary>
    private readonly SerialDisposable _countdown = new();
    private readonly float _shownY;
    /// <summary>
    /// Lies top + height away from the shown place: 156 + 244 = 400 for the panel, 304 + 66 = 370
    /// for the timer.
    /// </summary>
    private readonly float _hiddenY;
    private Motion? _move;

    protected UpdateInfoView(float left, float top, float width, float height)
    {
        Place = (left, top, width, height);
        (_shownY, _hiddenY) = (Y, Y + top + height);
        Y = _hiddenY;
        TakesTouch = true;
        Enabled = false;
    }

    /// <summary>
    /// Changes when a move starts, not when it ends: a view that is still sliding out already
    /// counts as hidden.
    /// </summary>
    public bool IsHidden { get; private set; } = true;

    public bool IsShowen => !IsHidden;

    /// <summary>Where the time is written.</summary>
    protected abstract Label Timer { get; }

    public Motion Show() => Move(isHidden: false);

    public Motion ForceHide() => Move(isHidden: true);

    /// <summary>Takes over what the server says of the update.</summary>
    public virtual void DataUpdateHandler(ServerDataModel data)
    {
        var left = TimeSpan.FromMilliseconds(data.untilNewVersionTimeMillis);
        if (left >= Second)
        {
            Write(left);
        }

        _countdown.Disposable = Clockwork.Every(Second).Subscribe(passed =>
        {
            // With 2.5 s left and ticks of one second, the label reads 00:00:02, 00:00:01 and
            // 00:00:00, and the third tick ends the countdown.
            if (left < Second)
            {
                _countdown.Disposable = null;
                EndCountdown();
                return;
            }

            // A tick may stand for more time than is left, and the label must not show a negative
            // time.
            left = left > passed ? left - passed : TimeSpan.Zero;
            Write(left);
        });
    }

    protected abstract void EndCountdown();

    protected override void Created() => _countdown.AddTo(Lifetime);

    private void Write(TimeSpan left)
    {
        Timer.Enabled = true;
        // Days are counted as hours: a day, 2 hours, 3 minutes and 4 seconds read "26:03:04".
        Timer.SetKey(Texts.UpdateTimerLabel, $"{(int)left.TotalHours:00}:{left:mm\\:ss}");
    }

    private Motion Move(bool isHidden)
    {
        IsHidden = isHidden;
        // A move that is still running would pull Y the other way. The new one starts from
        // wherever Y is now.
        _move?.Kill();
        Enabled = true;
        // The view stays enabled while it slides out, so that the motion can be seen, and is
        // disabled only at the end.
        _move = Motions.To(Y, isHidden ? _hiddenY : _shownY, MoveTime, y => Y = y).OwnedBy(this).OnComplete(() => Enabled = !IsHidden);
        return _move;
    }
}
