using System.Runtime.InteropServices;

namespace HoardQuest.Engine.Desktop;

/// <summary>Sees every event of the window as it comes in, on whatever thread SDL is on then.</summary>
internal sealed class SdlEventWatch : IDisposable
{
    // SDL calls this delegate by its address, so it must not be collected while SDL still sends events.
    private readonly Sdl.EventWatch _watch;
    private readonly nint _address;

    /// <param name="seen">Gets the event's type and where it lies in memory.</param>
    public SdlEventWatch(Action<int, nint> seen)
    {
        _watch = (_, message) =>
        {
            seen(Marshal.ReadInt32(message), message);
            return 0;
        };
        _address = Marshal.GetFunctionPointerForDelegate(_watch);
        Sdl.AddEventWatch(_address, 0);
    }

    public void Dispose()
    {
        Sdl.RemoveEventWatch(_address, 0);
        GC.KeepAlive(_watch);
    }
}
