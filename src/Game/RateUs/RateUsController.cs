/*
 * Leads the player through a chain of windows that starts after a finished great village or a raid
 * won at a high enough bet. Init loads the settings and subscribes to both events; Ask opens the
 * first window, and each answer closes its window through Then before the next step runs. A no
 * goes to AskWhatIsWrong, a yes to OfferPresent or, if the present is already taken, straight to
 * AskForReview. Finish stores that the player is not to be asked again, while the ways out that
 * skip it leave the question open for another time.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Menu.Help;
using HoardQuest.Game.Player;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.LiveEvents;
using R3;

namespace HoardQuest.Game.RateUs;

/// <summary>
/// Asks, after a good moment, whether the player likes the game. A no leads to support, a yes to a present and the store's page.
/// </summary>
public sealed class RateUsController(
    Live<IVillageModel> villageModel,
    Live<ISlotGameModel> slotModel,
    ISettingsRepository settingsRepository,
    IRESTService restService,
    IWindowManager windowManager,
    Turns turns,
    IAnalyticsController analyticsController,
    GlobalEventsModel globalEventsModel,
    ProjectBuildSettings buildSettings,
    SupportDesk supportDesk,
    IWebPages webPages,
    Preferences preferences,
    Stage stage,
    Log log) : IRateUsController, IDisposable
{
    /// <summary>
    /// Used as it stands, whereas the key for the present is made into one for each player by
    /// KeyOfPlayer.
    /// </summary>
    private const string ShowedKey = "__RATE_US";
    private const string PresentTakenKey = "__RATE_US_PRESENT";

    private readonly CompositeDisposable _disposables = [];
    private InitialSettings _settings = new();

    /// <summary>
    /// Whether the player has been to the store or had nothing to say, and is left in peace from then on. All others are asked again.
    /// </summary>
    public bool Showed => preferences.GetInt(ShowedKey, -1) >= 0;

    /// <summary>Whether the player can be asked at all.</summary>
    private bool IsOpen =>
        !Showed && villageModel.Value.Level >= _settings.rateUsMinLevel && villageModel.Value.Level <= _settings.rateUsMaxLevel;

    /// <summary>Whether this player has got the present, which each player gets once.</summary>
    private bool IsPresentTaken => preferences.HasKey(restService.KeyOfPlayer(PresentTakenKey));

    public async Task Init()
    {
        // Cleared before the wait, so that no subscription from an earlier Init can ask while the
        // settings are loading, and none is doubled afterwards.
        _disposables.Clear();
        _settings = await settingsRepository.GetSettingsAsync<InitialSettings>();
        globalEventsModel.OnGreatVillageFinished.Subscribe(_ => Ask(Texts.RateusMessageBonus)).AddTo(_disposables);
        globalEventsModel.OnVillageRaidAfterFinished.Where(_ => CheckToShowAfterRaid())
            .Subscribe(_ => Ask(Texts.RateusMessageJackpot)).AddTo(_disposables);
    }

    /// <summary>
    /// The bet is read at the moment of the call, and one equal to the threshold is enough.
    /// </summary>
    public bool CheckToShowAfterRaid() =>
        IsOpen && slotModel.Value.CurrentRate.CurrentValue.BetValue >= _settings.rateUsRaidBetMultiplierToShow;

    public void Dispose() => _disposables.Dispose();

    private void Ask(TextKey message)
    {
        // The raid has been checked already, but the finished village comes here unchecked.
        if (!IsOpen)
        {
            return;
        }

        globalEventsModel.OnRateUsStarted.OnNext(Unit.Default);
        analyticsController.LogAppEvent(AnalyticsAppEvent.OBSStartPlayerWroteReview);
        using var turn = turns.TakeNow();
        new TemplateWindowBuilder().SetText(message).EnableCloseButton()
            .AddButton(Texts.RateusButtonNo, TemplateWindowBuilder.Style.Green, Then(AskWhatIsWrong))
            .AddButton(Texts.RateusButtonYes, TemplateWindowBuilder.Style.Purple, Then(IsPresentTaken ? AskForReview : OfferPresent))
            .ShowWindow(windowManager);
    }

    private void AskWhatIsWrong()
    {
        // With no support to turn to, a no ends the matter for good, just as closing the window
        // below does. Contacting support only reports the end and stores nothing, so that player
        // can be asked again.
        if (!supportDesk.IsThere)
        {
            Finish();
            return;
        }

        new TemplateWindowBuilder().SetText(Texts.RateusMessageFeedback).EnableCloseButton(Finish)
            .AddButton(Texts.RateusButtonContactus, TemplateWindowBuilder.Style.Purple, Then(() =>
            {
                analyticsController.LogAppEvent(AnalyticsAppEvent.OBSFinishPlayerWroteReviewCarelane);
                supportDesk.Open();
                globalEventsModel.OnRateUsFinished.OnNext(Unit.Default);
            }))
            .ShowWindow(windowManager);
    }

    private void OfferPresent() =>
        new TemplateWindowBuilder().SetText(Texts.RateusMessageWantmore).EnableCloseButton()
            .AddButtonWithBonus(
                Texts.RateusButtonSure, TemplateWindowBuilder.Style.Purple, (button, window) => TakePresent(button, window).Forget())
            .ShowWindow(windowManager);

    private async Task TakePresent(TemplateWindowButton button, TemplateWindow window)
    {
        // The request takes a while, and a second press meanwhile would send another one.
        button.Interactable = false;
        // The starting point of the flight is worked out while the button's window is still open.
        var (counters, from) = (stage.Find<PlayerPanel>(), button.ToWindow(button.Rectangle.Center));
        using var hold = counters?.AwaitGoods();
        // Both are noted before the wait, because the user id may be a different one when the
        // answer comes.
        var (player, takenKey) = (restService.UserId.CurrentValue, restService.KeyOfPlayer(PresentTakenKey));
        var answer = await restService.Get(new ReceiveRewardBeforeReviewFacebookRequest());

        // Someone else may play by now.
        bool isHere = restService.IsHere(player);
        // Any answer marks the present as taken, even an unsuccessful one; only a missing answer
        // lets it be offered again. If the player has changed, the key noted earlier is used, so
        // that the mark doesn't fall on the newcomer.
        if (answer is not null)
        {
            preferences.SetInt(isHere ? restService.KeyOfPlayer(PresentTakenKey) : takenKey, 1);
            preferences.Save().Forget();
        }

        // The present flies above the window that follows, too.
        RewardItem[] present = isHere && answer is { successful: true }
            ? [new(ResourceType.Coins, _settings.rateUsCoinReward), new(ResourceType.Energy, _settings.rateUsEnergyReward)]
            : [];
        // Receive is called even with an empty present. A window of order 3 gives 5 here, and one
        // without an order gives 2.
        counters?.Receive(present, from, (window.Order ?? 0) + 2);
        window.Close();
        if (isHere)
        {
            AskForReview();
        }
    }

    private void AskForReview()
    {
        // Without a store page there is nowhere to send the player, so the question is settled
        // here.
        if (buildSettings.StorePage.Length == 0)
        {
            Finish();
            return;
        }

        new TemplateWindowBuilder().SetText(Texts.RateusMessageSpreadword)
            .AddButton(Texts.RateusButtonLater, TemplateWindowBuilder.Style.Green, Then(() =>
            {
                analyticsController.LogAppEvent(AnalyticsAppEvent.OBSFinishPlayerWroteReviewLater);
                // Later reports the end without storing anything, so the question comes up again.
                globalEventsModel.OnRateUsFinished.OnNext(Unit.Default);
            }))
            .AddButton(Texts.RateusButtonYes, TemplateWindowBuilder.Style.Purple, Then(() =>
            {
                analyticsController.LogAppEvent(AnalyticsAppEvent.OBSFinishPlayerWroteReviewSure);
                OpenStore();
            }))
            .ShowWindow(windowManager);
    }

    // Who doesn't get there is asked again.
    private void OpenStore()
    {
        if (webPages.Open(buildSettings.StorePage))
        {
            Finish();
            return;
        }

        // Finish is left out on this path, so neither the mark is stored nor the end reported.
        log.Record($"[RateUsController]: Request Review caught error! Error: {buildSettings.StorePage} doesn't open.", LogLevel.Error);
        log.Record($"UserId: {restService.UserId.CurrentValue}");
    }

    private static Action<TemplateWindowButton, TemplateWindow> Then(Action next) => (button, window) =>
    {
        // The button is disabled and its window closed before the next step, so that one press
        // can't start it twice and its window doesn't open over this one.
        button.Interactable = false;
        window.Close();
        next();
    };

    private void Finish()
    {
        // The mark is set before the event goes out, so whoever reacts to it already finds Showed
        // true.
        preferences.SetInt(ShowedKey, 1);
        preferences.Save();
        globalEventsModel.OnRateUsFinished.OnNext(Unit.Default);
    }
}
