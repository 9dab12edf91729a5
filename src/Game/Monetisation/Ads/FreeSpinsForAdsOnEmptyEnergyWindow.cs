/*
 * Shows the offer of a break, with the energy it brings, and starts the ad through IADSController
 * when the player accepts. The constructor lays out the fixed parts, and Created adds the amount,
 * which depends on an injected value. Get closes the window after a paid break and leaves it open
 * otherwise. Declining goes through OnCloseClick, which raises OnCloseButtonClicked; a paid break
 * closes the window without that event.
 */
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Monetisation.Shop;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Monetisation.Ads;

/// <summary>Offers a player without energy a short break, after which there is some again.</summary>
public sealed class FreeSpinsForAdsOnEmptyEnergyWindow : PanelWindow<FreeSpinsForAdsOnEmptyEnergyWindow>, IWindowAnalytics
{
    private const float PanelHeight = 1070;

    private readonly Button _getButton = new(Buttons.Green.Large(), Texts.AdsEnergyWatch) { Place = (240, 866, 480, 128) };
    [Inject] private readonly IADSController _adsController = null!;
    [Inject] private readonly AdsRewardParameters _rewardParameters = null!;
    [Inject] private readonly Log _log = null!;

    public FreeSpinsForAdsOnEmptyEnergyWindow()
        : base(PanelHeight, Texts.AdsEnergyTitle, heading: Pictures.WindowCushion, panel: Pictures.WindowLetter)
    {
        Panel.Place = (60, 440, PanelWidth, PanelHeight);
        Panel.Children =
        [
            new Picture(Pictures.ViewDusk) { Place = (70, 154, 820, 316) },
            new Figure(Figures.FxSleeper) { Place = (270, 80, 420, 420), Clip = "sleep" },
            new Picture(Pictures.PoseCorgiAsleep) { Place = (574, 258, 300, 231) },
            new Label(Texts.AdsEnergyText) { Font = Fonts.Body, FontSize = 40, Wraps = true, Place = (110, 492, 740, 170) },
            _getButton,
        ];
        _getButton.Clicked += () => Get().Forget();
    }

    /// <summary>The player would rather have something else than a break.</summary>
    public event Action? OnCloseButtonClicked;

    protected override void Created()
    {
        base.Created();
        // The amount can't be added in the constructor, because the injected fields are still null
        // there. It is the same value that ZAdsController promises for this ad.
        Panel.Add(new SumRow(new(ResourceType.Energy, _rewardParameters.EnergyRewardOnEmptyEnergy)) { Place = (335, 670, 290, 150) });
    }

    protected override void OnCloseClick()
    {
        // Listeners run before the window closes, so they still find it open.
        OnCloseButtonClicked?.Invoke();
        Close();
    }

    /// <summary>
    /// A click on the backdrop counts as declining too, and raises the same event.
    /// </summary>
    protected override void OnBlendClick() => OnCloseClick();

    private async Task Get()
    {
        // Locked until the controller answers, so a second click can't ask for another ad
        // meanwhile.
        _getButton.Interactable = false;
        bool isTaken = await _adsController.ShowAdsForEnergyOnEmptyEnergy();
        _log.Info($"ShowAdsForEnergyOnEmptyEnergy: {isTaken}");
        // False covers an ad that wasn't ready, was left early or wasn't paid. The window then
        // stays, and the button is unlocked below for another try.
        if (isTaken)
        {
            Close();
        }

        _getButton.Interactable = true;
    }
}
