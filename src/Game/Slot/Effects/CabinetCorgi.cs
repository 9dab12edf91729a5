using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Protocol.Slot;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Slot.Effects;

/// <summary>The corgi looks over the machine's shoulder, ducks while it rolls, and is as glad of a win as the player.</summary>
public sealed class CabinetCorgi : Node
{
    private const string Idle = "idle";
    private const int Eyes = 1;
    private const float MoveTime = 0.26f;
    private const float DuckTime = 0.12f;
    private const float GladTime = 1.6f;
    private const float TimeBetweenPastimes = 3.2f;
    private const float TimeInHiding = 7;

    // A great win shows the corgi among its coins, so he hides here meanwhile.
    private const float TimeInCoins = 3;

    private const float BesideIcons = 108;

    // How much of him is seen above the machine.
    private const float Looking = 170;
    private const float Jumping = 212;
    private const float Ducking = 52;
    private const float Gone = -12;

    private static readonly string[] Pastimes = ["look-right", "ears", "look-left"];

    private readonly Figure _corgi = new(Figures.CompanyCorgi)
    {
        Clip = Idle, Anchor = Anchor.Bottom, Pivot = new Vector2(0.5f, 1), Scale = 0.58f,
    };

    private Motion? _way;
    private Motion? _step;
    private Motion? _return;
    private int _pastime;
    private bool _isCrowdedOut;

    public CabinetCorgi()
    {
        _corgi.Y = Gone;
        Children = [_corgi];
    }

    /// <summary>Steps aside for the icons of so many events, and leaves when they need the whole place.</summary>
    public void MakeRoom(int events)
    {
        _step?.Kill();
        _step = Motions.To(_corgi.X, events > 1 ? BesideIcons : 0, MoveTime, x => _corgi.X = x).OwnedBy(this);
        if (_isCrowdedOut != events > 2)
        {
            _isCrowdedOut = !_isCrowdedOut;
            Rise(Looking);
        }
    }

    public void Duck() => Rise(Ducking, DuckTime);

    public void Watch(SlotValueResult result)
    {
        switch (result.MatchValue)
        {
            case null:
                Rise(Looking);
                break;
            case SlotType.Coins or SlotType.Chest:
                Rise(Gone, DuckTime);
                LookAgainAfter(TimeInCoins);
                break;
            case SlotType.SingleCoin or SlotType.SingleChest:
                Rise(Looking);
                Do("hug");
                break;
            default:
                Rise(Jumping);
                Do("cheer");
                LookAgainAfter(GladTime);
                break;
        }
    }

    protected override void Created()
    {
        Rise(Looking);
        Motions.Sequence()
            .Wait(TimeBetweenPastimes).Call(PassTime)
            .Wait(TimeBetweenPastimes).Call(Blink)
            .Wait(TimeBetweenPastimes).Call(Hide)
            .Wait(TimeInHiding)
            .SetLoops(-1)
            .OwnedBy(this);
    }

    private void Rise(float height, float seconds = MoveTime)
    {
        _return?.Kill();
        _way?.Kill();
        height = _isCrowdedOut ? Gone : height;
        _corgi.Enabled = true;
        _way = Motions.To(_corgi.Y, height, seconds, y => _corgi.Y = y)
            .SetEase(height > _corgi.Y ? Ease.BackOut : Ease.QuadOut)
            .OnComplete(() => _corgi.Enabled = height > Gone)
            .OwnedBy(this);
    }

    private void LookAgainAfter(float seconds) => _return = Motions.Wait(seconds, () => Rise(Looking)).OwnedBy(this);

    private void PassTime()
    {
        if (_corgi.Player.ClipOn(0) == Idle)
        {
            Do(Pastimes[_pastime++ % Pastimes.Length]);
        }
    }

    private void Blink()
    {
        if (_corgi.Player.ClipOn(0) == Idle)
        {
            _corgi.Player.Play("blink", Eyes, 0);
        }
    }

    // He hides now and then: his return is a surprise, and while he is away he needn't be drawn.
    private void Hide()
    {
        if (_corgi.Player.ClipOn(0) == Idle && _corgi.Y == Looking)
        {
            Rise(Gone);
            LookAgainAfter(TimeInHiding);
        }
    }

    private void Do(string clip)
    {
        _corgi.Player.Play(clip, blend: 0.15f);
        _corgi.Player.Queue(Idle, blend: 0.25f);
    }
}
