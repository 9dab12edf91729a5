using HoardQuest.Engine.Drawing;
using HoardQuest.Protocol.Village;
using R3;

namespace HoardQuest.Game.Village;

/// <summary>One building of a village: how it stands, and what its next step brings and costs.</summary>
public sealed class HouseModel : IDisposable
{
    private readonly ReactiveProperty<HouseSkin> _skin = new();
    private readonly ReactiveProperty<HouseSkin> _nextSkin = new();
    private readonly ReactiveProperty<HouseStatus> _status = new();
    private readonly ReactiveProperty<long> _level = new();
    private readonly ReactiveProperty<long> _upgradeValue = new();
    private readonly ReactiveProperty<long> _fixValue = new();
    private readonly ReactiveProperty<int> _stage = new();
    private readonly ReactiveProperty<int> _nextStage = new();
    private readonly Subject<Unit> _isChanged = new();
    private readonly Subject<Unit> _isIconsChanged = new();

    public HouseModel(HouseBonus bonus)
    {
        Bonus = bonus;
        IsComplete = _nextSkin.CombineLatest(_skin, _status, static (next, now, status) => next != now && status == HouseStatus.Ok)
            .ToReadOnlyReactiveProperty();
    }

    /// <summary>The player has tapped the building.</summary>
    public event Action? OnClick;

    public HouseBonus Bonus { get; }

    public ReadOnlyReactiveProperty<HouseSkin> Skin => _skin;

    /// <summary>The architecture after the next step. If it differs from the present one, the building is finished.</summary>
    public ReadOnlyReactiveProperty<HouseSkin> NextSkin => _nextSkin;

    public ReadOnlyReactiveProperty<HouseStatus> Status => _status;

    public ReadOnlyReactiveProperty<long> Level => _level;

    /// <summary>Coins for the next stage.</summary>
    public ReadOnlyReactiveProperty<long> UpgradeValue => _upgradeValue;

    /// <summary>Coins for the repair.</summary>
    public ReadOnlyReactiveProperty<long> FixValue => _fixValue;

    /// <summary>0 is an empty plot.</summary>
    public ReadOnlyReactiveProperty<int> Stage => _stage;

    public ReadOnlyReactiveProperty<int> NextStage => _nextStage;

    /// <summary>There is nothing more to build here in this village, but perhaps something to repair.</summary>
    public bool IsBuilt => _nextSkin.Value != _skin.Value;

    /// <summary>There is nothing more to build here in this village, and nothing to repair.</summary>
    public ReadOnlyReactiveProperty<bool> IsComplete { get; }

    /// <summary>Something about the building is new, and it should be shown anew as a whole.</summary>
    public Observable<Unit> IsChanged => _isChanged;

    public Observable<Unit> IsIconsChanged => _isIconsChanged;

    public PictureId? CurrentIcon { get; private set; }

    public PictureId? NextIcon { get; private set; }

    /// <summary>Coins for what the building needs next: a repair, or else its next stage.</summary>
    public long Price => _status.Value == HouseStatus.Broken ? _fixValue.Value : _upgradeValue.Value;

    public bool SetSkin(HouseSkin value) => Set(_skin, value);

    public bool SetNextSkin(HouseSkin value) => Set(_nextSkin, value);

    public bool SetStatus(HouseStatus value) => Set(_status, value);

    public bool SetLevel(long value) => Set(_level, value);

    public bool SetUpgradeValue(long value) => Set(_upgradeValue, value);

    public bool SetFixValue(long value) => Set(_fixValue, value);

    public bool SetStage(int value) => Set(_stage, value);

    public bool SetNextStage(int value) => Set(_nextStage, value);

    /// <summary>Tells that the building should be shown anew.</summary>
    public void Change() => _isChanged.OnNext(Unit.Default);

    public void Click() => OnClick?.Invoke();

    public void UpdateIcons(PictureId? currentIcon, PictureId? nextIcon)
    {
        (CurrentIcon, NextIcon) = (currentIcon, nextIcon);
        _isIconsChanged.OnNext(Unit.Default);
    }

    /// <summary>Takes over how another building of this kind stands; false if it stands just like this one.</summary>
    public bool CopyFrom(HouseModel other) =>
        SetLevel(other.Level.CurrentValue)
        | SetFixValue(other.FixValue.CurrentValue)
        | SetUpgradeValue(other.UpgradeValue.CurrentValue)
        | SetSkin(other.Skin.CurrentValue)
        | SetNextSkin(other.NextSkin.CurrentValue)
        | SetStage(other.Stage.CurrentValue)
        | SetNextStage(other.NextStage.CurrentValue)
        | SetStatus(other.Status.CurrentValue);

    public void Dispose() => _isChanged.Dispose();

    private static bool Set<T>(ReactiveProperty<T> property, T value)
    {
        if (EqualityComparer<T>.Default.Equals(property.Value, value))
        {
            return false;
        }

        property.Value = value;
        return true;
    }
}
