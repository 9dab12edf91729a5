/*
 * Fills the screen with a notice that the campaign is still to come, and offers a round button
 * that closes it. All content is fixed at construction; only the activation state changes later.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Village.Building;

/// <summary>Stands at the end of the road for as long as the campaign map is not open.</summary>
public sealed class CampaignSoonWindow : WindowExt<CampaignSoonWindow>
{
    public CampaignSoonWindow() => Children =
    [
        new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
        new Picture(Pictures.CampaignOpensSoon) { Place = (100, 336, 880, 704) },
        new Picture(Pictures.CampaignTable) { Place = (60, 760, 960, 800) },
        new Label(Texts.CampaignSoonText) { Font = Fonts.Heading, FontSize = 56, Wraps = true, Place = (250, 650, 586, 150) },
        new Button(Buttons.Round.Heard(), new Picture(Pictures.IconVillage) { Place = (41, 38, 97, 97) }) { Place = (450, 1680, 180, 180), Pressed = () => Close() },
        new Label(Texts.NavVillageCaption) { Font = Fonts.Caption, Place = (430, 1848, 220, 40) },
    ];

    /// <summary>
    /// The state is set directly and the argument is ignored, so the window is active as soon as
    /// this returns, with no transition in between.
    /// </summary>
    public override void Activate(bool immediately = false) => ActivatableState = ActivatableState.Active;

    /// <summary>
    /// Closing likewise takes effect at once, whatever the argument.
    /// </summary>
    public override void Deactivate(bool immediately = false) => ActivatableState = ActivatableState.Inactive;
}
