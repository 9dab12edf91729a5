/*
 * Runs a raid from the first click to the way home. Init must come first, as it fetches the view
 * and the model that all else uses. Each click or quick dig goes through OnPitClicked, which
 * counts the digs and has DigPit take the next find from the list, book its coins and show it.
 * When the last dig has ended, the pet may dig once more, and then Finish shows the panel, sends
 * the report and unlocks the close button. _pitsAmount, _digsUnderWay and _lastId hold the
 * progress, and all of them change outside the awaits.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.Rewards;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Tutorials;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Raid;

/// <summary>Lets the player dig in somebody else's village until the digs are used up, and then the pet once more.</summary>
public sealed class RaidVillageController(
    Container container,
    Stage stage,
    GameLoop loop,
    EnemyVillageContainer enemyVillageContainer,
    ICameraMovementController cameraMovementController,
    ITutorialManager tutorialManager,
    IGlobalCollectionsController collections,
    Random random,
    Log log) : IVillageController
{
    private const float PetDigs = 2.25f;
    private const float PetLeaves = 1.5f;
    private const float PauseAfterQuickDigs = 1;

    private readonly VisitAnalytics _analytics = container.Create<VisitAnalytics>();
    private readonly RaidReport _report = container.Create<RaidReport>();
    private readonly VisitJourney _journey = container.Create<VisitJourney>();
    private readonly List<RaidPitView> _undiggedPits = [];
    private VillageRaidUIView _view = null!;
    private RaidEnemyVillage _model = null!;
    private int _pitsAmount;
    /// <summary>
    /// Digs begun by OnPitClicked that haven't ended; the pet's dig isn't counted here.
    /// </summary>
    private int _digsUnderWay;

    // How many finds are dug up, which is also the place of the next one in the list.
    private int _lastId;
    private long _foundCoins;
    /// <summary>
    /// Lost with the first dig that brings no coins, and a chest counts as such.
    /// </summary>
    private bool _isPerfect = true;
    /// <summary>
    /// Stays set once a quick dig has begun, so the pet's dig is quick as well.
    /// </summary>
    private bool _isQuick;
    private bool _isFinished;

    /// <summary>The pits that nobody has dug up yet.</summary>
    public IReadOnlyList<RaidPitView> UndiggedPits => _undiggedPits;

    /// <summary>The pit nearest to the player.</summary>
    public RaidPitView? TutorialPit { get; private set; }

    public void Init(IVillageUIView view)
    {
        var village = stage.Find<VillageContainer>()!.Village!;
        _view = (VillageRaidUIView)view;
        _model = (RaidEnemyVillage)enemyVillageContainer.EnemyVillage!;
        _undiggedPits.AddRange(_view.Init(_model, village));
        foreach (var pit in _undiggedPits)
        {
            // Clicks are dropped while a dig is being shown. Quick digs call OnPitClicked directly
            // and so pass by this check.
            pit.OnClickedEvent += () =>
            {
                if (!_view.IsDigging)
                {
                    OnPitClicked(pit).Forget();
                }
            };
        }

        // A pit's Id is its index in PitWorldTransforms, because the view makes the pits in that
        // order.
        TutorialPit = _undiggedPits.Find(pit => village.PitWorldTransforms[pit.Id] == village.LowestPit);
        // With 5 digs but 3 pits, the raid is over after 3; otherwise it would wait for a dig that
        // can't be made.
        _pitsAmount = Math.Min(_model.AvailableDigs, _undiggedPits.Count);
        _view.CloseButton.Interactable = false;
        _view.CloseButton.Clicked += Close;
        _view.OnDoubleClick += OnDoubleClick;
        cameraMovementController.SetLockTransaction(true);
        _analytics.Start(ZAnalyticsGameplayType.VillageRaid);
        // No dig will ever end such a raid, so it ends here, without the pet.
        if (_pitsAmount <= 0)
        {
            Finish();
        }
    }

    // There is nothing to be had from the buildings.
    public void OnHouseClicked(HouseBonus type)
    {
    }

    public void Unload()
    {
        _view.CloseButton.Clicked -= Close;
        _view.OnDoubleClick -= OnDoubleClick;
        _view.Dispose();
    }

    public void Dispose() => Unload();

    private async Task OnPitClicked(RaidPitView pit)
    {
        // Two quick runs, or a run and a click, may ask for more digs than are left; the surplus
        // ends here.
        if (_pitsAmount <= 0 || !_undiggedPits.Contains(pit))
        {
            return;
        }

        log.Info("Pit is clicked!");
        // Lowered before the await, so that an overlapping dig sees the new number.
        _model.AvailableDigs = --_pitsAmount;
        _digsUnderWay++;
        await DigPit(pit);

        // Digs may overlap, and one with a chest takes long. The last to end ends the raid.
        if (--_digsUnderWay > 0 || _pitsAmount > 0 || !pit.Exists)
        {
            return;
        }

        // The pet needs a pit that is still closed; it gets the first one in the list.
        if (_model.IsPetAvailable && _undiggedPits.Count > 0)
        {
            CallPet(_undiggedPits[0]);
        }
        else
        {
            _ = loop.Motions.Wait(_isQuick ? PauseAfterQuickDigs : 0, Finish).OwnedBy(pit);
        }
    }

    // Whichever pit it is, the next find of the list lies in it.
    private async Task DigPit(RaidPitView pit, bool byPet = false)
    {
        // Removed before anything is awaited, so that no other dig can choose the same pit.
        _undiggedPits.Remove(pit);
        // Past the end of the list a dig finds nothing, and _lastId stays, so the report names
        // only finds that exist.
        var find = _lastId < _model.Pits.Count ? _model.Pits[_lastId++] : new PitParameters();
        // A find with a chest brings no coins, whatever its coins field says. Otherwise 500 coins
        // at a multiplier of 3 make 1500.
        long coins = find.gameObject.Length > 0 ? 0 : find.coins * _model.Multiplier;
        if (coins > 0)
        {
            log.Info(FormattableString.Invariant($"You have found {find.coins} coins."));
            _foundCoins += coins;
            _report.Earn(coins);
            _view.UpdateFoundCoins(_foundCoins);
        }
        else
        {
            _isPerfect = false;
        }

        // The coins are booked by now, so leaving during the animation doesn't lose them.
        await _view.ShowDigging(pit, new DigFind(coins, PictureOf(find.gameObject), byPet), _isQuick);
        if (find.gameObject.Length > 0)
        {
            await OpenChest(find.gameObject);
        }

        _view.UpdateTriesCounter(_pitsAmount);
    }

    // A chest that stays shut doesn't keep the player from digging on.
    private async Task OpenChest(string id)
    {
        try
        {
            await collections.UnlockChest(id, ChestUnlockGamePlacement.Raid);
        }
        catch (Exception problem)
        {
            // If this exception got through, OnPitClicked would never lower _digsUnderWay, and the
            // raid couldn't end.
            log.Error(problem, $"[RaidVillageController]: The chest '{id}' can't be opened.");
        }
    }

    private void OnDoubleClick()
    {
        if (!_isFinished && _undiggedPits.Count >= 2 && !tutorialManager.TutorialIsActive)
        {
            DigQuickly().Forget();
        }
    }

    private async Task DigQuickly()
    {
        // The number is taken once at the start. Each dig is awaited before the next, so a chest
        // holds up the run until it has been dealt with.
        for (int digs = _pitsAmount; digs > 0 && _undiggedPits.Count > 0; digs--)
        {
            _isQuick = true;
            await OnPitClicked(_undiggedPits[random.Next(_undiggedPits.Count)]);
        }
    }

    private void CallPet(RaidPitView pit)
    {
        var pet = _view.ShowPet(pit);
        // DigPit is called directly, since OnPitClicked would turn the pet away with no digs left.
        // The pet's coins are added as soon as its dig begins, so they are in the sum when Finish
        // runs after the pet has gone.
        loop.Motions.Sequence()
            .Wait(PetDigs)
            .Call(() => DigPit(pit, byPet: true).Forget())
            .Wait(PetLeaves)
            .Call(() => pet.Hide(() =>
            {
                pet.Destroy();
                Finish();
            }))
            .OwnedBy(pet);
    }

    private void Finish()
    {
        if (_isFinished)
        {
            return;
        }

        _isFinished = true;
        log.Info("Raid finished");
        _analytics.Earn(_foundCoins, ZAnalyticsMovementReasonType.Raid);
        // The found coins include the pet's, and the panel takes them out again: 1500 found with
        // 500 additional reads as 1000 and (+500). A raid without coins is not perfect, even if no
        // dig failed.
        _view.ShowEndPanel(_foundCoins, _model.AdditionalCoins, _isPerfect && _foundCoins > 0);
        _report.FinishResponse(_model, _lastId, _foundCoins).Forget();
        _view.CloseButton.Interactable = true;
    }

    private void Close()
    {
        // A second click would start the journey home twice.
        _view.CloseButton.Interactable = false;
        _analytics.Finish(ZAnalyticsGameplayType.VillageRaid);
        _journey.GoHome(VillageType.Raid).Forget();
    }

    /// <summary>
    /// Null when the id yields no chest, as with a find of coins; the pit then shows no chest
    /// picture.
    /// </summary>
    private static PictureId? PictureOf(string chest) =>
        RewardItem.Chest(chest) is { } find ? RewardItemView.PictureOf(find.Type) : (PictureId?)null;
}
