/*
 * Fills its parent with a backdrop, two pictures and a text instead of the map, and gives the
 * player a round button that runs the action passed to the constructor.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;
using HoardQuest.Game.Player.Hud;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>Takes the map's place when that can't be shown.</summary>
public sealed class CampaignSoon : Node
{
    public CampaignSoon(Action goHome)
    {
        Anchor = Anchor.Stretch;
        Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.CampaignOpensSoon) { Place = (100, 336, 880, 704) },
            new Picture(Pictures.CampaignTable) { Place = (60, 760, 960, 800) },
            new Label(Texts.CampaignSoonText) { Font = Fonts.Heading, FontSize = 56, Wraps = true, Place = (262, 660, 562, 150) },
            new RoundButton(RoundStyle.OnPicture with { Diameter = 180 }, new(450, 1680), Texts.NavVillageCaption, Pictures.IconVillage)
            {
                // The screen doesn't close itself on the press; what becomes of it, and where the
                // player lands, is left to this action.
                Pressed = goHome,
            },
            new PlayerPanel(),
        ];
    }
}
