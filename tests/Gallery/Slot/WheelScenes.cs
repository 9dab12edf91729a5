using HoardQuest.Engine.Hosting;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Player.Hud;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Slot.Wheel;
using HoardQuest.Protocol.Server;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Gallery.Slot;

/// <summary>The wheel of fortune while a free turn waits.</summary>
public sealed class WheelFree : WheelScene;

/// <summary>The wheel that costs energy and pays more.</summary>
public sealed class WheelElite : WheelScene
{
    protected override long TimeLeft => 28_752_000;
}

/// <summary>The wheel at full speed.</summary>
public sealed class WheelTurning : WheelScene
{
    public override double At => 2.6;

    protected override void Begin(ShownWheel wheel) => wheel.Turn(3);
}

/// <summary>The last spoke before the wheel rests.</summary>
public sealed class WheelSlow : WheelScene
{
    public override double At => 4.5;

    protected override long TimeLeft => 28_752_000;

    protected override void Begin(ShownWheel wheel) => wheel.Turn(3);
}

/// <summary>The greatest prize is to be collected.</summary>
public sealed class WheelWin : WheelScene
{
    public override double At => 1.6;

    protected override void Begin(ShownWheel wheel) => wheel.Win(sector: 7, 1_700_000);
}

/// <summary>After a free turn the wheel changes.</summary>
public sealed class WheelChange : WheelScene
{
    public override double At => 1.2;

    protected override void Begin(ShownWheel wheel) => wheel.ChangeToElite().Forget();
}

/// <summary>The wheel of fortune without a server.</summary>
public abstract class WheelScene : SlotScene, ISettingsRepository
{
    private static readonly long[] Rewards = [170_000, 430_000, 260_000, 690_000, 130_000, 520_000, 350_000, 1_700_000];

    private readonly WheelView _view = new();

    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    /// <summary>Milliseconds until the next free turn.</summary>
    protected virtual long TimeLeft => -1;

    public override void Build(GameSystems systems)
    {
        base.Build(systems);
        View.Enabled = false;
        systems.Container.Rebind<ISettingsRepository>(this);
        var model = systems.Container.Create<WheelModel>();
        model.Init(new WheelResponse { energyPrice = 20, eliteWheelWinFactor = 2, timeLeftUntilFreeSpin = TimeLeft }, 0);
        systems.Container.Rebind(model);
        systems.Stage.Permanent.Insert(0, _view);
        systems.Stage.Find<PlayerPanel>()!.Follow(ChunksSettings.Wheel);
        _view.Controls.Add(NavigationButton.ToSlots(450, 1680, diameter: 180));
        var wheel = systems.Container.Create<ShownWheel>();
        wheel.Init(_view);
        Begin(wheel);
    }

    public T GetSettings<T>()
        where T : class, ISettings =>
        typeof(T) != typeof(WheelSettings) ? Activator.CreateInstance<T>() : (T)(object)new WheelSettings
        {
            levelSectorsSettings =
            [
                new()
                {
                    sectorsSettings = [.. Rewards.Select(static (reward, item) => new SectorSettings { item = item, reward = reward })],
                },
            ],
        };

    public Task<T> GetSettingsAsync<T>()
        where T : class, ISettings => Task.FromResult(GetSettings<T>());

    protected virtual void Begin(ShownWheel wheel)
    {
    }
}

/// <summary>A wheel that stops where it is told.</summary>
public sealed class ShownWheel : WheelController
{
    public void Turn(int sector) => StartSpinning(() =>
        Task.FromResult<WheelSpinResponse?>(new WheelFreeSpinResponse { sector = sector, winAmount = 690_000, energy = Energy })).Forget();

    public void Win(int sector, long coins)
    {
        View.WheelTransform.Rotation = 360f / WheelModel.NumberOfSectors * sector;
        AfterEndSpinning(coins, Energy).Forget();
    }
}
