/*
 * Shows round buttons in their different styles and states over the slot machine's background.
 * Build installs the texts first, since the captions are text keys, then sets out the buttons and
 * changes one of them when it is already on the stage.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Gallery.Foundation;

/// <summary>Round buttons with their names: plain, with a badge, locked, and calling for attention.</summary>
public sealed class RoundButtons : Exhibit
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    public override void Build(GameSystems systems)
    {
        InstallTexts(systems);
        // Starts with a badge, which is taken away again below, so the picture also shows whether
        // a badge goes when it is set to null.
        RoundButton locked = new(RoundStyle.OnFoot, new(596, 1692), Texts.NavPetsCaption, Pictures.IconPet) { Badge = "3" };
        systems.Stage.Permanent.Children =
        [
            new Picture(Pictures.SlotBackground) { Anchor = Anchor.Stretch },
            new Picture(Pictures.HudFoot) { Place = (0, 1712, 1080, 232) },
            new RoundButton(RoundStyle.OnFoot, new(64, 1692), Texts.NavWheelCaption, Pictures.IconWheel) { Badge = "1" },
            new RoundButton(RoundStyle.OnFoot, new(330, 1692), Texts.NavCardsCaption, Pictures.IconCollections),
            locked,
            new RoundButton(RoundStyle.Calling, new(856, 1680), Texts.NavVillageCaption, Pictures.IconVillage) { Badge = "!" },
            new RoundButton(RoundStyle.OnPicture, new(456, 1300), Texts.NavCampaignCaption, Pictures.IconMap) { Badge = "!" },
        ];
        locked.Badge = null;
        // Comes after the button has joined the stage, so it tests a change of state and not only
        // a first state.
        locked.Lock(Texts.CollectionLock, " 5");
    }
}
