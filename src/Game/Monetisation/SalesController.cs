using HoardQuest.Game.Foundation.Async;
using R3;

namespace HoardQuest.Game.Monetisation;

/// <summary>Keeps the packs that are on offer and counts down the time they have left.</summary>
public interface ISalesController
{
    void Init(SalesModel salesModel);
}

public sealed class SalesController : ISalesController, IDisposable
{
    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1);

    private readonly CompositeDisposable _disposable = [];

    public void Init(SalesModel salesModel)
    {
        _disposable.Clear();
        foreach (var sale in salesModel.Sales)
        {
            sale.Timer.Value = sale.Duration;
            sale.Timer.Subscribe(left => sale.Enabled.Value = left > 0).AddTo(_disposable);
            Clockwork.Every(Second).Subscribe(passed => sale.Timer.Value -= (long)passed.TotalMilliseconds).AddTo(_disposable);
        }
    }

    public void Dispose() => _disposable.Dispose();
}
