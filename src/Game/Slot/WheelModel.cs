using HoardQuest.Game.Server;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Slot;

/// <summary>The wheel of fortune as others see it.</summary>
public interface IWheelModel
{
    ReactiveProperty<bool> WheelIsSpinning { get; }

    /// <summary>Milliseconds; below 0 the free turn is ready.</summary>
    ReactiveProperty<long> TimeLeftUntilFreeSpin { get; }

    /// <summary>Takes over the prizes of a village.</summary>
    void UpdateSectors(int villageLevel);
}

public sealed class WheelModel(ISettingsRepository settingsRepository) : IWheelModel
{
    public const int NumberOfSectors = 8;

    public ReactiveProperty<bool> WheelIsSpinning { get; } = new(false, null);

    public ReactiveProperty<long> TimeLeftUntilFreeSpin { get; } = new(0, null);

    /// <summary>The energy that a turn costs while the free one isn't ready.</summary>
    public ReactiveProperty<long> StartupCostPerEnergy { get; } = new(0, null);

    /// <summary>What a paid turn multiplies its win by.</summary>
    public int EliteWheelWinFactor { get; private set; }

    public IReadOnlyList<SectorSettings> SectorSettings { get; private set; } = [];

    public void Init(WheelResponse wheelResponse, int villageLevel)
    {
        EliteWheelWinFactor = wheelResponse.eliteWheelWinFactor;
        TimeLeftUntilFreeSpin.Value = wheelResponse.timeLeftUntilFreeSpin;
        StartupCostPerEnergy.Value = wheelResponse.energyPrice;
        UpdateSectors(villageLevel);
    }

    // Beyond the last village that the settings know, the wheel pays what it paid there.
    public void UpdateSectors(int villageLevel)
    {
        var levels = settingsRepository.GetSettings<WheelSettings>().levelSectorsSettings;
        SectorSettings = levels.Count == 0 ? [] : levels[Math.Clamp(villageLevel, 0, levels.Count - 1)].sectorsSettings;
    }
}
