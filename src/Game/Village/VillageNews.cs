using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Cloud;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Village;

/// <summary>Brings into the player's village what others have done to it.</summary>
public sealed class VillageNews(
    IRESTService restService,
    IFirestoreProvider firestoreProvider,
    Live<VillageModel> village,
    Live<IPlayerController> player,
    Live<ISlotGameModel> machine,
    VisitorNews visitors,
    Relocation relocation)
{
    private FirestoreVillageModel? _last;
    private Func<bool> _isWatched = static () => false;

    private string Path => FirestoreVillageModel.PathOf(restService.UserId.CurrentValue);

    // Each village has an architecture of its own.
    private bool HasMoved => _last is { } document && document.home.skin.ToString() != village.Value.Skin;

    private bool HasPlayer => !string.IsNullOrEmpty(restService.UserId.CurrentValue);

    /// <summary>Takes over the buildings as the server has them now.</summary>
    public async Task Read()
    {
        var known = _last;

        // A change that the listener has reported meanwhile is newer than what was read.
        if (HasPlayer
            && await firestoreProvider.DefaultInstance.Get<FirestoreVillageModel>(Path) is { } document
            && ReferenceEquals(_last, known))
        {
            Apply(document);
        }
    }

    /// <summary>
    /// Takes over each change as it happens, until the result is disposed. The village may move to another account meanwhile.
    /// </summary>
    /// <param name="isWatched">Whether the player is at the village, and so sees and hears a hit.</param>
    public IDisposable Follow(Func<bool> isWatched)
    {
        _isWatched = isWatched;
        SerialDisposable document = new();
        var account = restService.UserId.DistinctUntilChanged().Subscribe(_ =>
        {
            _last = null;
            document.Disposable = HasPlayer ? firestoreProvider.DefaultInstance.Listen<FirestoreVillageModel>(Path, Apply) : null;
        });

        // The reels can't show shields that were won by a spin whose response got lost. They are added here.
        var spins = machine.Value.SlotGameResultFinishedSpin.Where(static result => result.ShieldToAdd == 0)
            .Subscribe(_ => SetShields(Math.Max(_last?.defenceLevel ?? 0, player.Value.Model.GuardAmount.CurrentValue)));

        // An attack may have destroyed a shield that was still flying from the reels. It mustn't count when it arrives.
        var arrivals = player.Value.Model.GuardAmount.Where(_ => firestoreProvider.DefaultInstance.HasTold(Path))
            .Subscribe(_ => LoseShields());
        return Disposable.Combine(spins, arrivals, account, document);
    }

    /// <summary>
    /// Takes over the last change once more, for a building that has waited for an answer: somebody may have hit it meanwhile.
    /// </summary>
    public void Repeat()
    {
        // While the stream of changes is broken, the last known one is older than the response.
        if (firestoreProvider.DefaultInstance.HasTold(Path))
        {
            Apply(_last);
        }
    }

    private void Apply(FirestoreVillageModel? document)
    {
        if (document is null)
        {
            return;
        }

        bool isFirst = _last is null;
        _last = document;
        if (HasMoved)
        {
            relocation.Follow($"{Path}/{document.home.skin}", () => HasMoved).Forget();
            return;
        }

        var houses = village.Value.HouseModels;
        Apply(document.home, houses[HouseBonus.Home]);
        Apply(document.wall, houses[HouseBonus.Wall]);
        Apply(document.statue, houses[HouseBonus.Statue]);
        Apply(document.townHall, houses[HouseBonus.TownHall]);
        Apply(document.marketPlace, houses[HouseBonus.Marketplace]);

        if (isFirst)
        {
            // A shield that was flying from the reels when the player went to the map has never been counted.
            SetShields(document.defenceLevel);
        }
        else
        {
            LoseShields();
        }

        if (document.news > 0)
        {
            visitors.Refresh().Forget();
        }
    }

    // Shields that were won are on their way from the reels; only lost ones are news.
    private void LoseShields()
    {
        int shown = player.Value.Model.GuardAmount.CurrentValue;
        SetShields(Math.Min(_last?.defenceLevel ?? shown, shown));
    }

    private void SetShields(int count)
    {
        if (count != player.Value.Model.GuardAmount.CurrentValue)
        {
            player.Value.SetGuardValue(count);
        }
    }

    private void Apply(BuildingModel building, HouseModel house)
    {
        // The response to the building's own step is on its way, and is newer.
        if (house.Status.CurrentValue == HouseStatus.WaitOk)
        {
            return;
        }

        bool isHit = building.status == HouseStatus.Broken && house.Status.CurrentValue == HouseStatus.Ok;
        house.SetSkin(building.skin);
        house.SetLevel(building.level);
        house.SetStatus(building.status);
        house.SetFixValue(building.fixCost);
        house.SetUpgradeValue(building.upgradeCost);
        house.SetNextSkin(building.nextSkin);
        house.SetStage(building.stage);
        house.SetNextStage(building.nextStage);
        if (isHit && _isWatched())
        {
            house.Change();
        }
    }
}
