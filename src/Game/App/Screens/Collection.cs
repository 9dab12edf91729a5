using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Screens;

/// <summary>The shelves for the player's albums, which are still empty-handed.</summary>
public sealed class Collection : ChunkScreen
{
    private const float SwayTime = 2.4f;

    private readonly Picture _sign = new(Pictures.WindowRow)
    {
        Place = (130, 1000, 820, 190),
        Children = [new Label(Texts.NavCardsSoonText) { Font = Fonts.Heading, FontSize = 44, Wraps = true, Place = (50, 24, 720, 142) }],
    };

    public Collection()
    {
        Children =
        [
            new Picture(Pictures.CollectionsBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.WindowRibbon) { Place = (200, 400, 680, 150), Unit = 0.88f },
            new Label(Texts.TutorialAlbumsTitle) { Font = Fonts.Title, FontSize = 64, Place = (330, 420, 420, 84) },
            .. Enumerable.Range(0, 9).Select(static place =>
                new Picture(Pictures.CollectionsAlbumLocked) { Place = (96 + (312 * (place % 3)), 558 + (420 * (place / 3)), 264, 330) }),
            _sign,
            new NavigationButton(450, 1724, Pictures.IconSlots, null, LeaveToTheLeft),
        ];
    }

    public override void Rebuild() => OnRebuildFinished(true);

    protected override void Created() =>
        Motions.To(-3, -1, SwayTime, angle => _sign.Rotation = angle).SetEase(Ease.QuadInOut).SetLoops(-1, LoopKind.BackAndForth).OwnedBy(this);

    private static void LeaveToTheLeft(ICameraMovementController screens) => screens.MoveToSectorByDirection(new Point(-2, 0));
}
