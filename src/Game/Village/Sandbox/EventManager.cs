/*
 * Hands an event to the listeners of its type and then to the debug listeners, before Fire
 * returns.
 */
namespace HoardQuest.Game.Village.Sandbox;

public sealed class EventManager : IEventManager
{
    private readonly List<IEventListener> _listeners = [];

    public void Register(IEventListener eventListener) => _listeners.Add(eventListener);

    public void Fire<T>(T eventObj)
        where T : IEvent
    {
        // The list is read while listeners run, so they may fire further events but must not
        // register anyone.
        foreach (var listener in _listeners.OfType<IEventListener<T>>())
        {
            listener.ReceiveEvent(eventObj);
        }

        foreach (var listener in _listeners.OfType<IDebugEventListener>())
        {
            listener.ReceiveEvent(eventObj);
        }
    }
}
