using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Analytics;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Village.Catapult;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Attack;

/// <summary>Lets the player strike one building of somebody else's village.</summary>
public sealed class AttackVillageController(
    Container container,
    Stage stage,
    GameLoop loop,
    EnemyVillageContainer enemyVillageContainer,
    ICameraMovementController cameraMovementController,
    IAudioManager audioManager,
    ScriptableVillageSettings villageSettings,
    Log log) : IVillageController
{
    private const float AttackPetStays = 1.25f;

    private readonly VisitAnalytics _analytics = container.Create<VisitAnalytics>();
    private readonly ShotReport _report = container.Create<ShotReport>();
    private readonly VisitJourney _journey = container.Create<VisitJourney>();
    private VillageAttackUIView _view = null!;
    private VillageView _village = null!;
    private EnemyVillage _enemyVillage = null!;
    private CatapultStoneView? _stone;
    private int _attacks;

    /// <summary>The player has chosen what to strike.</summary>
    public bool HasStruck => _attacks <= 0;

    public bool IsWorthAShot(HouseContainerView plot)
    {
        var house = _enemyVillage.Model.HouseModels[plot.Bonus];
        return house.Status.CurrentValue != HouseStatus.None && house.Stage.CurrentValue != 0 && house.Level.CurrentValue >= 1;
    }

    public void Init(IVillageUIView view)
    {
        _view = (VillageAttackUIView)view;
        _village = stage.Find<VillageContainer>()!.Village!;
        _enemyVillage = enemyVillageContainer.EnemyVillage!;
        _attacks = 1;
        _view.Init();
        _view.OnUserSelectedNewEnemy += ChangeTarget;
        _view.CloseButton.Interactable = false;
        _view.CloseButton.Clicked += Close;
        foreach (var plot in _village.HouseContainerViews.Where(IsWorthAShot))
        {
            plot.AttackParticles.Play();
        }

        _village.CatapultView.Enabled = true;
        _village.CatapultView.Restart();
        _stone = _village.CatapultView.StoneRootInCatapult.Add(new CatapultStoneView());
        cameraMovementController.SetLockTransaction(true);
        _analytics.Start(ZAnalyticsGameplayType.VillageAttack);
    }

    public void OnHouseClicked(HouseBonus type)
    {
        if (_attacks <= 0)
        {
            return;
        }

        _attacks--;
        _view.HideRevengeAndFriendsButtons();
        _report.SendRequest(_enemyVillage, type).Forget();
        var plot = _village.HouseContainerViews.First(plot => plot.Bonus == type);
        plot.AttackParticles.Choose();
        if (_enemyVillage.IsDefenceAvailable)
        {
            Block(_enemyVillage.CoinsFor(type));
        }
        else if (_enemyVillage.IsAttackedByPet)
        {
            StrikeWithPet(plot);
        }
        else
        {
            Shoot(plot);
        }
    }

    public void Unload()
    {
        DisableTargets();
        _village.CatapultView.Enabled = false;
        _view.CloseButton.Clicked -= Close;
    }

    public void Dispose() => Unload();

    // A stopped shot pays all the same.
    private void Block(long coins)
    {
        if (_enemyVillage.IsDefenceCalledByDefencePet)
        {
            CallDefencePet(coins);
        }
        else
        {
            _village.CatapultView.PlayAnimation(isDefendedByPet: false);
            audioManager.PlaySound(Sounds.CatapultThrowingBall);
            _stone?.Destroy();
            _view.PlayGuardEffect(coins);
        }

        _report.Earn(coins);
        _analytics.Earn(coins, ZAnalyticsMovementReasonType.Attack);
        Finish();
    }

    private void CallDefencePet(long coins)
    {
        _analytics.Report(AnalyticsAppEvent.OBSStartProtectCityFromDog);
        var pet = _village.DefencePetContainer.Add(new RaidPetView());
        pet.Init("corgi");
        pet.Action(left =>
        {
            _village.CatapultView.PlayAnimation(isDefendedByPet: true);
            loop.Motions.Wait(left, () => pet.Hide(() => _view.ShowEndPanel(coins, guarded: true))).OwnedBy(pet);
        });
        pet.Show(() => audioManager.PlaySound(Sounds.PetDogSound));
    }

    private void StrikeWithPet(HouseContainerView plot)
    {
        plot.MuteAttackExplotion = true;
        var pet = plot.AttackPetContainer.Add(new RaidPetView());
        pet.Init("leo");
        pet.Action(_ =>
        {
            DamageBuilding(plot);
            loop.Motions.Wait(AttackPetStays, () => pet.Hide(pet.Destroy)).OwnedBy(pet);
        });
        pet.Show();
        _village.CatapultView.PlayAnimation(isDefendedByPet: true);
    }

    private void Shoot(HouseContainerView plot)
    {
        var catapult = _village.CatapultView;
        catapult.LooksRight = plot.TargetTransform.ToRoot(default).X > catapult.ToRoot(default).X;
        audioManager.PlaySound(Sounds.CatapultThrowingBall);
        catapult.PlayAnimation(isDefendedByPet: false, () => _stone!.MoveTo(plot.House?.HitPoint ?? plot.TargetTransform, () =>
        {
            _stone.Destroy();
            DamageBuilding(plot);
        }));
    }

    private void DamageBuilding(HouseContainerView plot)
    {
        long coins = _enemyVillage.CoinsFor(plot.Bonus);
        var house = _enemyVillage.Model.HouseModels[plot.Bonus];
        _analytics.Report(
            AnalyticsAppEvent.CoinsChanged,
            ("value", coins),
            ("category", "spin"),
            ("item_id", FormattableString.Invariant($"{house.Bonus}_{house.Skin.CurrentValue}_{house.Stage.CurrentValue}")));
        villageSettings.TryGetVillageBySkin(house.Skin.CurrentValue, out var record);
        house.Damage(_enemyVillage.RewardFor(plot.Bonus).nextLevel, record?.GetBuildingAssetsCount(plot.Bonus) ?? 0);
        _report.Earn(coins);
        _view.ShowHit(_village, coins);
        Finish();
    }

    private void Finish()
    {
        DisableTargets();
        log.Info("Attack is finished.");
        _view.CloseButton.Interactable = true;
    }

    private void DisableTargets()
    {
        foreach (var plot in _village.HouseContainerViews.Where(plot => plot.Exists))
        {
            plot.AttackParticles.Stop();
        }
    }

    private void Close()
    {
        _view.CloseButton.Interactable = false;
        _analytics.Finish(ZAnalyticsGameplayType.VillageAttack);
        _journey.GoHome(VillageType.Attack, arrived: () =>
        {
            if (_enemyVillage.IsDefenceCalledByDefencePet)
            {
                _analytics.Report(AnalyticsAppEvent.OBSFinishProtectCityFromDog);
            }
        }).Forget();
    }

    private void ChangeTarget(EnemyVillage.Opponent friend) => _journey.Turn(friend).Forget();
}
