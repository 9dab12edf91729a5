/*
 * Draws one side's part of the duel screen, mirrored by a flag given at construction. Show fills
 * in the player's data, and Breathe marks whose turn it is. Breathe replays a tween that only
 * Created prepares, so Created must have run before it.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Game.Duel.Arena;

/// <summary>Shows who a side belongs to, and how much of its castle still stands.</summary>
public sealed class DuelSideHud : Node
{
    private readonly Picture _frame = new(Pictures.AvatarFrame);
    private readonly Picture _icon = new(GuestProfileSettings.Unknown) { IsRound = true };
    private readonly Label _name = new("") { Font = Fonts.CaptionOnPicture with { Capitals = false }, FontSize = 34 };

    private readonly Spinner _light = Glory.Duel.CreateRays(420);
    private Tween _breath = null!;

    public DuelSideHud(bool isFirst)
    {
        Anchor = Anchor.Stretch;
        // The two sides mirror each other across a width of 1080, so a change to one place needs
        // its twin: the first bar ends at 130 + 330 = 460, and 1080 - 460 = 620 is where the other
        // begins.
        HpBar = new DuelHpBarController(isFirst) { Place = isFirst ? (130, 214, 330, 74) : (620, 214, 330, 74) };
        _icon.Place = isFirst ? (20, 172, 160, 160) : (900, 172, 160, 160);
        _frame.Place = isFirst ? (12, 164, 176, 176) : (892, 164, 176, 176);
        _name.Place = isFirst ? (196, 164, 250, 50) : (634, 164, 250, 50);
        _light.Position = isFirst ? new(-440, 708) : new(440, 708);
        Children =
        [
            _light,
            HpBar,
            _icon,
            _frame,
            new Picture(Pictures.DuelHeart) { Place = isFirst ? (128, 266, 70, 70) : (884, 266, 70, 70) },
            _name,
        ];
    }

    public DuelHpBarController HpBar { get; }

    /// <summary>The face of the side's player. The rival's coins fly there.</summary>
    public Node Avatar => _icon;

    /// <summary>Lets the portrait shine and breathe while it is this side's turn.</summary>
    public void Breathe(bool hasTurn)
    {
        // A stopped breath can leave the portrait at any size up to 1.12, so the scale is put back
        // to 1 whoever has the turn.
        _breath.Kill();
        _icon.Scale = _frame.Scale = 1;
        _light.Enabled = hasTurn;
        if (hasTurn)
        {
            _breath.Replay();
        }
    }

    public void Show(DuelPlayer player, ISpriteLoader sprites)
    {
        _name.Text = player.playerName;
        HpBar.Show(player.hp);
        // Not awaited, so name and health are set at once while the portrait is still loading.
        sprites.LoadSpriteInto(_icon, player.avatarUrl).Forget();
    }

    protected override void Created()
    {
        _light.Enabled = false;
        _breath = Motions.To(1, 1.12f, 0.5f, scale => _icon.Scale = _frame.Scale = scale)
            .SetEase(Ease.SineInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this).Prepare();
    }
}
