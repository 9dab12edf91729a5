/*
 * Keeps one building's picture on its plot in step with its HouseModel. Init subscribes to the
 * model, and SpawnHouse puts the first building there; until then UpdateHouse does nothing. Later,
 * HouseModel.Change starts an effect by status: WaitOk shrinks the building, and the next status
 * lets its successor grow. _shown holds the look last spawned, and comparing it with Wanted
 * decides whether a replacement is due. _isImproved and _isInDust hold UpdateHouse back while an
 * effect is under way that ends by calling it.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Audio;
using HoardQuest.Game.Foundation.Touch;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;
using R3;

namespace HoardQuest.Game.Village;

/// <summary>Shows a building on its plot as its model says, and plays an effect when it changes.</summary>
public sealed class HouseContainerController(Container container, GameLoop loop, IAudioManager audioManager, TouchHelper touch, Log log)
    : IDisposable
{
    private const float ShrinkTime = 0.75f;
    private const float GrowTime = 0.75f;
    /// <summary>
    /// Seconds of the sound before its final chord: it starts 0.75 - 0.45 = 0.30 seconds into the
    /// growth.
    /// </summary>
    private const float FanfareClimbs = 0.45f;
    private const float ExplosionTime = 0.5f;
    private const float RecoveryTime = 0.3f;

    private static readonly Vector2 Squashed = new(1.1f, 0.8f);

    private readonly AlwaysNotifying<bool> _isImproved = new(false);
    private readonly CompositeDisposable _disposables = [];
    private VillageSettingsRecord? _villageSettings;
    private Motion? _construction;
    private Look _shown;
    private bool _isHouseHiding;
    private bool _isInDust;
    /// <summary>
    /// The last damage came without an explosion. SpawnHouse hands this to the new HouseView, so it
    /// must be set before the building is replaced.
    /// </summary>
    private bool _isMauled;

    public HouseModel Model { get; private set; } = null!;

    public HouseContainerView View { get; private set; } = null!;

    public HouseController Controller { get; private set; } = null!;

    /// <summary>Whether a step is under way: from its payment until the building stands.</summary>
    public ReadOnlyReactiveProperty<bool> IsImproved => _isImproved;

    /// <summary>The building after its next step, also while the present one is still going up.</summary>
    public PictureId? NextIcon => _villageSettings?.GetAsset(Model.Bonus, Model.NextStage.CurrentValue);

    /// <summary>Follows the model from now on. The first building comes with <see cref="SpawnHouse"/>.</summary>
    public void Init(VillageSettingsRecord? villageSettings, HouseContainerView view, HouseModel model)
    {
        (_villageSettings, View, Model) = (villageSettings, view, model);
        Controller = container.Create<HouseController>(model);
        view.AttackParticles.Clicked += OnViewClickListener;
        model.IsChanged.Subscribe(_ => OnStatusChanged(model.Status.CurrentValue)).AddTo(_disposables);

        // HouseModel.Change plays the effects, but not every change of the model is followed by it. Then the building is only replaced.
        Observable.Merge(model.Level.Skip(1).AsUnitObservable(), model.Status.Skip(1).AsUnitObservable())
            .DebounceFrame(1)
            .Subscribe(_ => UpdateHouse())
            .AddTo(_disposables);
    }

    /// <summary>Puts the building of the present stage on its plot; false if there is no picture of it.</summary>
    public bool SpawnHouse()
    {
        int stage = Model.Stage.CurrentValue;
        if (_villageSettings?.GetAsset(Model.Bonus, stage) is not { } normal)
        {
            log.Error($"Can't load building {Model.Bonus} with level {Model.Level.CurrentValue}.");
            return false;
        }

        // Noted only once a picture is found: after a failure _shown keeps the old look, so a
        // later UpdateHouse tries again.
        _shown = Wanted();
        var ruin = stage > 0 ? _villageSettings.GetAsset(Model.Bonus, stage, isDamaged: true) : null;
        HouseView house = new(normal, ruin, _isMauled)
        {
            Type = Model.Bonus,
            NextIcon = NextIcon,
        };
        house.Clicked += OnViewClickListener;
        View.Put(house);
        house.SetBuildingDestroyed(_shown.IsBroken);
        Model.UpdateIcons(house.CurrentIcon, house.NextIcon);
        return true;
    }

    public void Dispose()
    {
        _construction?.Kill();
        _disposables.Dispose();
    }

    private void OnStatusChanged(HouseStatus currentStatus)
    {
        if (currentStatus == HouseStatus.WaitOk)
        {
            PlayImprovementEffect();
            return;
        }

        StopImprovementEffect();
        if (currentStatus == HouseStatus.Ok || View.MuteAttackExplotion)
        {
            // The flag is used up by the first status other than Ok: with Broken it sets _isMauled
            // and is cleared, while Ok leaves it up for a strike still to come.
            _isMauled = View.MuteAttackExplotion && currentStatus == HouseStatus.Broken;
            View.MuteAttackExplotion &= currentStatus == HouseStatus.Ok;
            UpdateHouse();
        }
        else
        {
            PlayDestroyEffect();
        }
    }

    private void UpdateHouse()
    {
        // Wanted counts WaitOk as unbroken, so without the first check a ruin would turn whole as
        // soon as its repair is paid for.
        if (!_isImproved.Value && !_isInDust && View.House is not null && _shown != Wanted())
        {
            SpawnHouse();
        }
    }

    private void PlayImprovementEffect()
    {
        _construction?.Kill();
        _isHouseHiding = _isImproved.Value = true;
        View.ImprovmentParticles.IsPlotEmpty = _shown.Stage == 0;
        View.ImprovmentParticles.Play();
        // Starts from the present size: if a new step interrupts the growth at 0.6, the building
        // shrinks from 0.6 without a jump.
        _construction = loop.Motions.To(View.House?.Stretching.X ?? 1, 0, ShrinkTime, size => SetSize(new Vector2(size)))
            .OwnedBy(View)
            .OnComplete(() => _isHouseHiding = false);
    }

    private void StopImprovementEffect()
    {
        // An answer after 0.3 seconds finds the building still shrinking, so Appear waits for the
        // end at 0.75; one after 2 seconds calls Appear at once. If the new building is growing
        // already, nothing starts here, and the UpdateHouse after the growth picks up what has
        // changed.
        if (_isHouseHiding)
        {
            _construction!.ReplaceComplete(Appear);
        }
        else if (_isImproved.Value && _construction is { IsOver: true })
        {
            Appear();
        }
    }

    private void Appear()
    {
        // Compared before SpawnHouse overwrites _shown. A step from stage 2 to 3 or a repair gives
        // true; a failed step returns to the old look, and the building grows back without sound
        // or particles.
        bool isBetter = Wanted() != _shown;
        _isHouseHiding = false;
        SpawnHouse();
        SetSize(Vector2.Zero);
        if (isBetter)
        {
            // The chord at its end sounds when the building has its full size.
            loop.Motions.Wait(GrowTime - FanfareClimbs, () => audioManager.PlaySound(Sounds.BuildingLevelUp)).OwnedBy(View);
        }

        _construction = loop.Motions.To(0, 1, GrowTime, size => SetSize(new Vector2(size))).OwnedBy(View).OnComplete(() =>
        {
            if (isBetter)
            {
                View.LevelUpParticles.Play();
            }

            View.ImprovmentParticles.Stop();
            _isImproved.Value = false;
            UpdateHouse();
        });
    }

    // The building changes behind the dust.
    private void PlayDestroyEffect()
    {
        audioManager.PlaySound(Sounds.CatapultHitBuildingBall);
        View.DestroyedParticles.Play();
        (_isInDust, _isMauled) = (true, false);
        // A construction sets the same size, so the wobble is left out while one is under way.
        if (!_isImproved.Value)
        {
            loop.Motions.To(Squashed, Vector2.One, RecoveryTime, SetSize).SetEase(Ease.BackOut).OwnedBy(View);
        }

        loop.Motions.Wait(ExplosionTime, () =>
        {
            _isInDust = false;
            UpdateHouse();
            // Comes after UpdateHouse, so that the new ruin staggers and not the building it
            // replaces.
            View.House?.Strike();
        }).OwnedBy(View);
    }

    private void SetSize(Vector2 size)
    {
        if (View.House is { } house)
        {
            house.Stretching = size;
        }
    }

    private void OnViewClickListener()
    {
        if (touch.IsPointerOverUiObject())
        {
            return;
        }

        // There may be no controller for the village; the model's listeners hear of the click
        // either way.
        if (container.TryResolve<IVillageController>(out var mode))
        {
            mode.OnHouseClicked(Model.Bonus);
        }

        Model.Click();
    }

    private Look Wanted() => new(Model.Skin.CurrentValue, Model.Stage.CurrentValue, Model.Status.CurrentValue == HouseStatus.Broken);

    private readonly record struct Look(HouseSkin Skin, int Stage, bool IsBroken);
}
