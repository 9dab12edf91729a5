/*
 * Shows a wheel that turns slowly without end behind a "soon" text, with no controller and nothing
 * to win. The constructor puts all the pictures in place, and Created starts the motion, which
 * turns the plate alone. The prizes are children of the plate and so go round with it, while
 * stand, rim, hub and pointer stay still.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App.Screens;

/// <summary>The wheel of fortune, which is still being made ready.</summary>
public sealed class WheelScreen : ChunkScreen
{
    private const float TurnTime = 40;
    private const float PrizeSize = 124;
    private const float PrizeDistance = 268;

    /// <summary>
    /// The index is the place on the wheel, and the number of entries sets the angle between them:
    /// eight make 45 degrees each.
    /// </summary>
    private static readonly PictureId[] Prizes =
    [
        Pictures.IconCoinPile, Pictures.HudShield, Pictures.IconCoin, Pictures.IconEnergy,
        Pictures.IconCoinPile, Pictures.IconGem, Pictures.IconCoin, Pictures.IconEnergy,
    ];

    /// <summary>
    /// Its centre is (540, 820), as 117.6 + 422.4 = 540 and 397.6 + 422.4 = 820. Glow, rim and hub
    /// share that centre, so move them together or the wheel will seem to wobble.
    /// </summary>
    private readonly Picture _plate = new(Pictures.WheelPlate) { Place = (117.6f, 397.6f, 844.8f, 844.8f), Children = [.. Prizes.Select(Prize)] };

    public WheelScreen()
    {
        Children =
        [
            new Picture(Pictures.WheelBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.WheelStand) { Place = (40, 1180, 1000, 420) },
            new Picture(Pictures.WheelGlow) { Place = (0, 280, 1080, 1080) },
            _plate,
            new Picture(Pictures.WheelRim) { Place = (60, 340, 960, 960) },
            new Picture(Pictures.WheelHub) { Place = (430, 710, 220, 220) },
            new Picture(Pictures.WheelPointer) { Place = (440, 262, 200, 240) },
            new Label(Texts.NavWheelSoonTitle) { Font = Fonts.MainButton, Place = (310, 1350, 460, 100) },
            new Label(Texts.NavWheelSoonText) { Font = Fonts.SmallButton with { Size = 38, Color = new Color(0xFF, 0xE9, 0xB0) }, Place = (90, 1580, 900, 90) },
            NavigationButton.ToSlots(450, 1680),
        ];
    }

    /// <summary>
    /// There is nothing to load, so the screen is ready at once.
    /// </summary>
    public override void Rebuild() => OnRebuildFinished(true);

    /// <summary>
    /// Place 0 gets the position (0, 268) and no turn; place 2 gets the angle -90 and the position
    /// (268, 0). Each picture is turned by the angle of its place, so that all stand the same way
    /// towards the hub.
    /// </summary>
    private static Picture Prize(PictureId picture, int place)
    {
        float angle = -360f / Prizes.Length * place;
        var (sin, cos) = MathF.SinCos(MathHelper.ToRadians(-angle));
        return new Picture(picture) { Position = new Vector2(sin, cos) * PrizeDistance, Size = new(PrizeSize, PrizeSize), Rotation = angle };
    }

    /// <summary>
    /// A full turn ends as it began, so the endless loop shows no jump, and the linear ease keeps
    /// the speed even from one round to the next.
    /// </summary>
    protected override void Created() =>
        Motions.To(0, -360, TurnTime, angle => _plate.Rotation = angle).SetEase(Ease.Linear).SetLoops(-1).OwnedBy(this);
}
