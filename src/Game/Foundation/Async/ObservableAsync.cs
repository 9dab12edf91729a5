namespace HoardQuest.Game.Foundation.Async;

/// <summary>An event whose subscribers are asynchronous functions. Each is awaited before the next is called.</summary>
public interface IObservableAsync<out T>
{
    IDisposable Subscribe(Func<T, Task> func);
}

public sealed class ObservableAsync<T> : IObservableAsync<T>
{
    private readonly List<AsyncFuncDisposable> _funcs = [];

    public IDisposable Subscribe(Func<T, Task> func)
    {
        var subscription = new AsyncFuncDisposable(func);
        _funcs.Add(subscription);
        return subscription;
    }

    /// <summary>Calls the subscribers; done when the last one is. If one fails, the others after it aren't called.</summary>
    public async Task Execute(T obj)
    {
        _funcs.RemoveAll(static func => func.IsDisposed);
        foreach (var func in _funcs.ToArray())
        {
            if (!func.IsDisposed)
            {
                await func.Action(obj);
            }
        }
    }

    private sealed class AsyncFuncDisposable(Func<T, Task> action) : IDisposable
    {
        public Func<T, Task> Action => action;

        public bool IsDisposed { get; private set; }

        public void Dispose() => IsDisposed = true;
    }
}
