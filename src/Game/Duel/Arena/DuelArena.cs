using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Particles;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Duel.Dice;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Slot.Effects;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>The ground with both castles and the table for the dice. It trembles when something heavy strikes.</summary>
public sealed class DuelArena : Node
{
    private const float Tremor = 26;
    private const float TremorTime = 0.4f;

    // The picture is a little larger than the window, so that no edge shows while it trembles.
    private const float Margin = 30;

    private const float GrowTime = 0.28125f;
    private const float StayTime = 0.675f;
    private const float StayTimeInPlace = 0.95625f;
    private const float MoveTime = 0.28125f;
    private const float ShrinkTime = 0.39375f;

    // The icon's light lies over the castle a little longer than the icon, until the castle has its help.
    private const float LingerTime = 0.39375f;
    private const float RaysLeft = 0.6f;

    private static readonly SlotGameFxStudioController Studio = new(new Dictionary<SlotGameFxType, Func<Node>>
    {
        [SlotGameFxType.DuelGateFx] = static () => new Picture(Pictures.DuelGate) { Width = 620, Height = 517 },
        [SlotGameFxType.DuelHealFx] = static () => new LampPouring { Width = 620, Height = 620 },
    });

    private static readonly PictureId[] Skins = [Pictures.DuelArenaNoon, Pictures.DuelArenaDusk, Pictures.DuelArenaFrost];

    private readonly Random _random;
    private readonly Picture _background = new(Skins[0]) { Anchor = Anchor.Stretch, Width = 2 * Margin, Height = 2 * Margin };
    private readonly Node _ground = new() { Anchor = Anchor.Stretch };
    private Tween _tremor = null!;
    private float _strength;

    public DuelArena(Random random, DuelHpBarController bar1, DuelHpBarController bar2)
    {
        _random = random;
        (Player1, Player2) = (new DuelPlayerView(isFirst: true, bar1), new DuelPlayerView(isFirst: false, bar2));
        Anchor = Anchor.Stretch;
        Dice = new DiceAnimation(random) { Place = (540, 1366, 0, 0) };
        Coins = new Flight(Pictures.FxCoin1, Pictures.FxCoin2, Pictures.FxCoin3, Pictures.FxCoin4)
        {
            PictureWidth = 84, Spread = 190, Apart = 0.119f, Random = random,
        };
        _ground.Children = [_background, Player2, Player1, Dice, Player2.Above, Player1.Above];
        Children = [_ground];
        Player1.Struck += Tremble;
        Player2.Struck += Tremble;
    }

    /// <summary>Always the player's own side.</summary>
    public DuelPlayerView Player1 { get; }

    public DuelPlayerView Player2 { get; }

    public DiceAnimation Dice { get; }

    /// <summary>Coins on their way to a purse; they lie above the arena, and below all that is to be read.</summary>
    public Flight Coins { get; }

    /// <summary>The arena of this number; the first one if there is none.</summary>
    public void SetSkin(int index) => _background.Id = Skins[index >= 0 && index < Skins.Length ? index : 0];

    /// <summary>Shows in the middle of the arena which help the dice have brought.</summary>
    /// <param name="icon">The gate or the lamp.</param>
    /// <param name="toPlayer">The side that has thrown it.</param>
    /// <param name="moveAfter">Whether the icon flies to its castle. Otherwise it fades while the side is paid for it.</param>
    /// <returns>Ends when the castle has its help, or when the coins can come.</returns>
    public Motion PlayGuardAnimation(SlotGameFxType icon, DuelPlayerView toPlayer, bool moveAfter)
    {
        Node rays = Glory.Prize.CreateRays(1100), symbol = Studio.GetIconTexture(icon);
        var shown = Add(new Node { Children = [rays, symbol] });
        var motion = Motions.Sequence().Append(shown.ScaleTo(1, GrowTime, from: 0)).OwnedBy(shown);
        if (!moveAfter)
        {
            return motion.Wait(StayTimeInPlace)
                .OnComplete(() => shown.ScaleTo(0, ShrinkTime).OwnedBy(shown).OnComplete(shown.Destroy));
        }

        var way = FromWindow(toPlayer.SelfCastleFirePlace);
        return motion.Wait(StayTime)
            .Append(Motions.To(0, 1, MoveTime, share => shown.Position = way * share))
            .Join(symbol.ScaleTo(0, ShrinkTime, from: 1))
            .Join(rays.ScaleTo(RaysLeft, ShrinkTime, from: 1))
            .Append(rays.ScaleTo(0, LingerTime, from: RaysLeft).SetEase(Ease.QuadIn))
            .OnComplete(shown.Destroy);
    }

    protected override void Created() => _tremor = Motions
        .Shake(
            TremorTime,
            new Vector3(Tremor, Tremor, 0),
            way => _ground.Position = new Vector2(way.X, way.Y) * _strength,
            _random,
            vibrato: 26)
        .OwnedBy(this).Prepare();

    private void Tremble(float strength)
    {
        _strength = strength;
        _tremor.Replay();
    }
}
