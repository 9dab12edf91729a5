/*
 * Runs the opening of a chest as a chain of stages, which the player can hurry with taps. The
 * chest grows, a tap leads to Open, Open leads to Tell when there is a sum, and Leave fades the
 * scene and destroys it. Each stage after the tap moves on by itself when its sequence in _show
 * completes, or earlier through _next, which holds what the next tap does. Without a reward the
 * Tell stage is skipped and an error text takes its place.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>
/// A chest from the map, large and closed until the player taps it. Without a reward it is stuck. Each further tap brings on what comes
/// next, for players who have many chests to open.
/// </summary>
public sealed class ChestRewardController : Node, IControl
{
    private const float ClosedAt = 0.7f;
    private const float HandAfter = 1.5f;
    private const float HandTime = 0.3f;
    private const float HoardTime = 0.5f;
    private const float ErrorTime = 0.4f;

    // The chest gives away what it holds and leaves light behind. Then the sum rises out of that.
    private const float ChestStays = 2.3f;
    private const float FadeTime = 1;
    private const float GrowTime = 0.5f;
    private const float RiseTime = 2;
    private const float Rise = 100;
    private const float TimeToRead = 0.2f;

    private const float TimeToSeeOpen = 0.8f;
    private const float HurriedFade = 0.25f;

    private readonly PrizeNight _night = new(Glory.Prize, 886);
    private readonly CoinMountain _hoard = new() { Enabled = false };
    private readonly Figure _chest = new(Figures.Chest1) { Place = (220, 566, 640, 640), Clip = "idle" };
    private readonly Node _hand = new() { Place = (690, 1040, 0, 0), Alpha = 0, Children = [new FingerPointer()] };
    private readonly Picture _glow = new(Pictures.SymbolGlow) { Place = (190, 536, 700, 700), Scale = 0 };
    private readonly Node _content;
    private readonly Action _opened;
    private readonly bool _isMoney;
    [Inject] private readonly IAudioManager _audioManager = null!;
    /// <summary>
    /// What the next tap does; null while taps are ignored. A stage clears it on entry and sets it
    /// again once enough has been seen.
    /// </summary>
    private Action? _next;
    /// <summary>
    /// The sequence of the current stage. A stage that starts early has to kill it, or its
    /// completion would start the same stage a second time.
    /// </summary>
    private Motion? _show;

    /// <param name="reward">What is in it.</param>
    /// <param name="opened">Called after the player's tap, when the reward may fly away.</param>
    public ChestRewardController(RewardItem? reward, Action opened)
    {
        (_opened, Anchor, TakesTouch, FadesAsOne) = (opened, Anchor.Stretch, true, true);
        _content = reward is { } goods
            ? new SumPlate(RewardItemView.PictureOf(goods.Type), $"{goods.Amount}") { Place = (540, 886, 0, 0) }
            : new Label(Texts.CampaignChestErrorLabel) { Font = Fonts.Button, Place = (140, 1240, 800, 90), Scale = 0 };
        // A null reward gives false here, so the hoard stays disabled for a stuck chest.
        _isMoney = reward?.Type == ResourceType.Coins;
        _night.Add(_hoard);
        Children = [_night, _glow, _chest, _content, _hand];
    }

    protected override void Created()
    {
        _night.Fall();
        // Taps do nothing until the chest has its full size, since _next is null up to then.
        _chest.ScaleTo(1, ClosedAt, from: 0.3f).SetEase(Ease.BackOut).OwnedBy(this).OnComplete(() => _next = Open);
        _hand.FadeTo(1, HandTime, from: 0).SetDelay(HandAfter).OwnedBy(_hand);
    }

    protected override void Touched(in TouchEvent touch)
    {
        if (touch.IsClick && _next is { } next)
        {
            next();
        }
    }

    private void Open()
    {
        _next = null;
        _hand.Destroy();
        // Called at once on the tap, before the chest has opened and also when there is no reward.
        // Hurrying the later stages therefore doesn't change when the caller is told.
        _opened();
        if (_content is not SumPlate sum)
        {
            _content.ScaleTo(1, ErrorTime, from: 0).SetEase(Ease.BackOut).OwnedBy(this);
            // Untouched, this waits 2.3 + 1 + 2.2 = 5.5 seconds, as long as the two stages with a
            // sum take together. A tap counts from 0.4, when the text has its full size.
            _show = Motions.Sequence()
                .Wait(ChestStays)
                .Append(_chest.FadeTo(0, FadeTime, from: 1))
                .Wait(RiseTime + TimeToRead)
                .InsertCall(ErrorTime, () => _next = () => Leave(HurriedFade))
                .OwnedBy(this).OnComplete(() => Leave(FadeTime));
            return;
        }

        _chest.Player.Play("open");
        _chest.Player.Queue("loop");
        _audioManager.PlaySound(Sounds.ChestOpening);
        if (_isMoney)
        {
            RaiseHoard();
        }

        // Untouched, Tell follows after 2.3 + 1 = 3.3 seconds; from 0.8 a tap brings it on.
        _show = Motions.Sequence()
            .Wait(ChestStays)
            .Append(_chest.FadeTo(0, FadeTime, from: 1))
            .Join(_glow.ScaleTo(1, FadeTime, from: 0.2f))
            .InsertCall(TimeToSeeOpen, () => _next = () => Tell(sum))
            .OwnedBy(this).OnComplete(() => Tell(sum));
    }

    private void Tell(SumPlate sum)
    {
        _next = null;
        _show?.Kill();
        // No start value is given, because a hurried player gets here with the chest still
        // visible, and a patient one when it has already faded.
        _chest.FadeTo(0, HurriedFade).OwnedBy(this);
        _glow.FadeTo(0, GrowTime).OwnedBy(this);
        sum.Sparkle();

        // Coins may still be leaving the chest. They fly behind their sum.
        sum.Order = 1;
        float start = sum.Y;
        // The sum rises by 100 in 2 seconds but has grown after 0.5, and from then on a tap leaves
        // quickly, in 0.25 seconds instead of 1.
        _show = Motions.Sequence()
            .Append(Motions.To(start, start + Rise, RiseTime, y => sum.Y = y))
            .Join(sum.ScaleTo(1, GrowTime, from: 0))
            .Wait(TimeToRead)
            .InsertCall(GrowTime, () => _next = () => Leave(HurriedFade))
            .OwnedBy(this).OnComplete(() => Leave(FadeTime));
    }

    private void Leave(float seconds)
    {
        _next = null;
        _show?.Kill();
        this.FadeTo(0, seconds, from: 1).OwnedBy(this).OnComplete(Destroy);
    }

    private void RaiseHoard()
    {
        float rests = _hoard.Y;
        _hoard.Enabled = true;
        // Y grows upwards, so the hoard starts one full height below its resting place and rises
        // into it.
        Motions.To(rests - _hoard.Height, rests, HoardTime, y => _hoard.Y = y).OwnedBy(_hoard);
        _hoard.Cheer(isAside: true);
    }
}
