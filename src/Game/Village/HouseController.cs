using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Windows;
using HoardQuest.Game.Village.Building;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village;

/// <summary>Builds, raises and repairs one building of the player's village.</summary>
public sealed class HouseController(HouseModel model)
{
    [Inject] private readonly Container _container = null!;
    [Inject] private readonly IRESTService _rest = null!;
    [Inject] private readonly IPlayerController _playerController = null!;
    [Inject] private readonly IAudioManager _audioManager = null!;
    [Inject] private readonly FailureWindows _failures = null!;
    [Inject] private readonly ISyncDataManager _syncDataManager = null!;
    [Inject] private readonly IAnalyticsController _analyticsController = null!;
    [Inject] private readonly ISettingsRepository _settingsRepository = null!;
    [Inject] private readonly VillageNews _news = null!;
    [Inject] private readonly IWindowManagerExt _windows = null!;
    [Inject] private readonly Log _log = null!;

    public HouseModel Model => model;

    private bool IsTooDear => _playerController.Model.MoneyAmount.CurrentValue < model.Price;

    /// <summary>Takes the building's next step for coins. The caller has checked that the player has enough.</summary>
    public void Upgrade() => Upgrade(new VillageUpgradeRequest(model.Bonus)).Forget();

    private async Task Upgrade(VillageUpgradeRequest request)
    {
        var previousStatus = model.Status.CurrentValue;
        if (previousStatus == HouseStatus.WaitOk)
        {
            return;
        }

        long cost = model.Price, coins = _playerController.Model.MoneyAmount.CurrentValue;
        Dictionary<string, object?> parameters = new()
        {
            ["building_id"] = FormattableString.Invariant($"{model.Bonus}_{model.Skin.CurrentValue}_{model.Stage.CurrentValue}"),
            ["building_cost"] = cost,
            ["action_type"] = previousStatus switch { HouseStatus.Broken => "fix", HouseStatus.None => "build", _ => "upgrade" },
        };
        string? player = _rest.UserId.CurrentValue;
        VillageUpgradeResponse? answer = null;
        SetStatus(HouseStatus.WaitOk);
        _log.Info($"Setting player coins to {coins}");
        _playerController.SetCoinsValue(coins - cost);
        _audioManager.PlaySound(Sounds.BuildingStart);
        parameters["user_money"] = coins - cost;
        try
        {
            answer = await _rest.GetQueued(request);
            _log.Info("Received VillageUpgradeResponse ");
            if (!_rest.IsHere(player))
            {
                // The village on the screen is somebody else's by now.
                return;
            }

            if (answer is null)
            {
                throw new InvalidOperationException("The server gives no answer.");
            }

            _log.Info($"VillageUpgradeResponse result: {answer.result}");
            if (answer.result != 0)
            {
                throw new InvalidOperationException($"t.Result.result != 0 [== {answer.result}]");
            }

            TakeOver(answer);
        }
        catch (Exception problem)
        {
            _log.Error(problem, "VillageUpgradeResponse: something went wrong.");
            await GoBack(previousStatus, request, isRefused: answer is { result: not 0 });
            return;
        }

        parameters["building_name"] = model.Bonus.ToString();
        parameters["building_level"] = FormattableString.Invariant($"{model.Level.CurrentValue}");
        _analyticsController.LogAppEvent(AnalyticsAppEvent.VillageBuildingEnd, parameters.Select(entry => (entry.Key, entry.Value)));
        AnalyticsHelper.LogSpentGoodEvent(
            _analyticsController, cost, ZAnalyticsGoodsType.Coins, ZAnalyticsMovementReasonType.BuildingUpgrade);
    }

    private void TakeOver(VillageUpgradeResponse answer)
    {
        var settings = _settingsRepository.GetSettings<VillageSettings>();
        var village = new VillageParametersToVillageModelAdapter(_container, settings.levelSettings).Convert(answer.village);
        var own = _container.Resolve<VillageModel>();
        own.UpdateHouseModels(village.HouseModels, model.Bonus);

        // Of two answers, the one that is read last may be the older one.
        own.SetShowedCongrats(answer.village.showedCongrats || own.ShowedCongrats.CurrentValue);
        _news.Repeat();
        _syncDataManager.SyncAll();
        _playerController.SetRatingValue(answer.rating);
        _playerController.SetMaxEnergy(answer.maxEnergy);
    }

    // If the player tries again, the same request is sent: a step whose response got lost isn't taken twice.
    private async Task GoBack(HouseStatus previousStatus, VillageUpgradeRequest request, bool isRefused)
    {
        SetStatus(previousStatus);
        _news.Repeat();
        _syncDataManager.SyncAll();
        if (isRefused && IsTooDear)
        {
            // Some of the coins that were shown have been stolen meanwhile, or spent on another computer.
            _windows.Show(new VillageNotEnoughCoinsSaleWindow(model.Bonus), _container);
            return;
        }

        // A refused step isn't sent again: the building is finished, perhaps on another computer. If only the response got lost, the step
        // may have been taken by now.
        if (await _failures.OfferRetry() && !isRefused && !IsTooDear && !model.IsComplete.CurrentValue)
        {
            await Upgrade(request);
        }
    }

    private void SetStatus(HouseStatus status)
    {
        model.SetStatus(status);
        model.Change();
    }
}
