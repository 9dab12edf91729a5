using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Slot;
using R3;

namespace HoardQuest.Game.Slot.Wheel;

/// <summary>The wheel of fortune as others see it.</summary>
public interface IWheelModel
{
    ReactiveProperty<bool> WheelIsSpinning { get; }

    /// <summary>Milliseconds; below 0 the free turn is ready.</summary>
    ReactiveProperty<long> TimeLeftUntilFreeSpin { get; }

    bool FreeSpinIsReady { get; }

    /// <summary>Takes over the prizes of a village.</summary>
    void UpdateSectors(int villageLevel);
}

public sealed class WheelModel(ISettingsRepository settingsRepository, GameLoop loop) : IWheelModel
{
    public const int NumberOfSectors = 8;
    public const float SectorAngle = 360f / NumberOfSectors;

    private DateTimeOffset _freeSpinAt;

    public ReactiveProperty<bool> WheelIsSpinning { get; } = new AlwaysNotifying<bool>(false);

    public ReactiveProperty<long> TimeLeftUntilFreeSpin { get; } = new AlwaysNotifying<long>(0);

    public bool FreeSpinIsReady => TimeLeftUntilFreeSpin.Value < 0;

    /// <summary>The same as <see cref="TimeLeftUntilFreeSpin"/> at this very moment, also while the countdown pauses.</summary>
    public long TimeLeft
    {
        get
        {
            long left = (long)(_freeSpinAt - loop.RealTime.GetUtcNow()).TotalMilliseconds;
            return left > 0 ? left : -1;
        }
    }

    /// <summary>The energy that a turn costs while the free one isn't ready.</summary>
    public ReactiveProperty<long> StartupCostPerEnergy { get; } = new AlwaysNotifying<long>(0);

    /// <summary>What a paid turn multiplies its win by.</summary>
    public int EliteWheelWinFactor { get; private set; }

    public IReadOnlyList<SectorSettings> SectorSettings { get; private set; } = [];

    public void Init(WheelResponse wheelResponse, int villageLevel)
    {
        EliteWheelWinFactor = wheelResponse.eliteWheelWinFactor;
        StartupCostPerEnergy.Value = wheelResponse.energyPrice;
        SetFreeSpinTime(TimeAfter(wheelResponse.timeLeftUntilFreeSpin));
        UpdateSectors(villageLevel);
    }

    // Beyond the last village that the settings know, the wheel pays what it paid there.
    public void UpdateSectors(int villageLevel)
    {
        var levels = settingsRepository.GetSettings<WheelSettings>().levelSectorsSettings;
        SectorSettings = levels.Count == 0 ? [] : levels[Math.Clamp(villageLevel, 0, levels.Count - 1)].sectorsSettings;
    }

    /// <summary>The moment that lies so many milliseconds ahead.</summary>
    public DateTimeOffset TimeAfter(long milliseconds) => loop.RealTime.GetUtcNow().AddMilliseconds(milliseconds);

    public void SetFreeSpinTime(DateTimeOffset freeSpinAt)
    {
        _freeSpinAt = freeSpinAt;
        TimeLeftUntilFreeSpin.Value = TimeLeft;
    }

    /// <summary>Updates <see cref="TimeLeftUntilFreeSpin"/> once its seconds have changed. To be called several times a second.</summary>
    public void CountDown()
    {
        if (FreeSpinIsReady)
        {
            return;
        }

        long left = TimeLeft;
        if (left < 0 || left / 1000 != TimeLeftUntilFreeSpin.Value / 1000)
        {
            TimeLeftUntilFreeSpin.Value = left;
        }
    }
}
