/*
 * Chains pieces of start-up work so that one begins only when the one before it has said it is
 * done. A task that starts a service finishes on the service's ready event. A queue, itself a
 * task, listens to its current task and moves on from there. Both set Completed before they raise
 * CompleteEvent, so listeners find it true. After Dispose, Start does nothing.
 */
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Foundation.Startup;

public delegate void GameTaskCompleteHandler(IGameTask task);

/// <summary>A piece of work that is started once and says when it is done.</summary>
public interface IGameTask
{
    event GameTaskCompleteHandler? CompleteEvent;

    bool Completed { get; }

    void Start();
}

/// <summary>Starts a service; done when the service is ready.</summary>
public sealed class GameTaskInitService(IGameService gameService, Log log) : IGameTask, IDisposable
{
    private bool _isStarted;

    public event GameTaskCompleteHandler? CompleteEvent;

    public bool Completed { get; private set; }

    public void Start()
    {
        if (_isStarted)
        {
            return;
        }

        _isStarted = true;
        if (gameService.IsReady)
        {
            log.Error("The Service is ready when the Task starts.");
            OnServiceReady(gameService);
            return;
        }

        // Listening comes first because Initialize may raise the event before it returns, as
        // PersistentManager does; the task would otherwise never finish.
        gameService.ReadyEvent += OnServiceReady;
        gameService.Initialize();
    }

    public void Dispose()
    {
        _isStarted = true;
        gameService.ReadyEvent -= OnServiceReady;
    }

    private void OnServiceReady(IGameService service)
    {
        service.ReadyEvent -= OnServiceReady;
        if (Completed)
        {
            return;
        }

        Completed = true;
        CompleteEvent?.Invoke(this);
    }
}

/// <summary>Runs tasks one after the other; done when none is left.</summary>
public sealed class GameTaskQueue(Log log) : IGameTask, IDisposable
{
    private readonly Queue<IGameTask> _queue = new();
    private IGameTask? _currentGameTask;
    private bool _isDisposed;

    public event GameTaskCompleteHandler? CompleteEvent;

    public bool Completed { get; private set; }

    public void Add(IGameTask gameTask)
    {
        if (!_isDisposed)
        {
            _queue.Enqueue(gameTask);
        }
    }

    public void Start()
    {
        if (_currentGameTask is null && !Completed && !_isDisposed)
        {
            StartNextTask();
        }
    }

    public void Dispose()
    {
        _isDisposed = true;
        CompleteEvent = null;
        _currentGameTask?.CompleteEvent -= SubTaskCompleteHandler;
        // The current task has already left the queue, so it is added here; OfType drops it when
        // it is null.
        foreach (var task in _queue.Append(_currentGameTask).OfType<IDisposable>())
        {
            task.Dispose();
        }

        _queue.Clear();
        _currentGameTask = null;
    }

    private void StartNextTask()
    {
        while (_queue.TryDequeue(out _currentGameTask))
        {
            // A finished task is passed over, since its event may never come again and the queue
            // would wait for it.
            if (_currentGameTask.Completed)
            {
                log.Warning("Task in Queue already completed.");
                continue;
            }

            // A task may finish within Start. The handler then starts the next one from inside
            // that call, and the return below keeps this loop from starting another beside it.
            _currentGameTask.CompleteEvent += SubTaskCompleteHandler;
            _currentGameTask.Start();
            return;
        }

        Completed = true;
        CompleteEvent?.Invoke(this);
    }

    private void SubTaskCompleteHandler(IGameTask task)
    {
        task.CompleteEvent -= SubTaskCompleteHandler;

        // Another listener of the same event may have ended the queue meanwhile.
        if (!_isDisposed)
        {
            StartNextTask();
        }
    }
}
