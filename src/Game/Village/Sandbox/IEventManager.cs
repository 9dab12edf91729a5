namespace HoardQuest.Game.Village.Sandbox;

/// <summary>Brings the controls of the villages' test scene together with what reacts to them.</summary>
public interface IEventManager
{
    /// <summary>Lets a listener receive the kinds of events that it names.</summary>
    void Register(IEventListener eventListener);

    /// <summary>Tells the event's listeners, in the order in which they were registered.</summary>
    void Fire<T>(T eventObj)
        where T : IEvent;
}

public interface IEventListener;

public interface IEventListener<T> : IEventListener
    where T : IEvent
{
    void ReceiveEvent(T eventData);
}

/// <summary>Receives every event, after those who act on it.</summary>
public interface IDebugEventListener : IEventListener
{
    void ReceiveEvent(IEvent eventData);
}
