using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Campaign.Hud;

/// <summary>The torch: it leads to a city that riots.</summary>
public sealed class FocusRiotButtonController : RoundButton
{
    public FocusRiotButtonController()
        : base(
            RoundStyle.Calling with { Caption = Fonts.CaptionOnPicture },
            new(456, 1680),
            Texts.NavRiotCaption,
            new Picture(Pictures.CampaignTorch) { Anchor = Anchor.Center, Width = 104, Height = 104 }) =>
        (Badge, Enabled) = ("!", false);

    /// <summary>The city that it leads to; none while any will do.</summary>
    public int? TargetCity { get; private set; }

    /// <summary>Presses the torch so that it leads to this city.</summary>
    public void Click(int targetCity)
    {
        TargetCity = targetCity;
        Button.Click();
        TargetCity = null;
    }
}
