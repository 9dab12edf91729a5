using System.Collections.Concurrent;
using System.Security;
using Tmds.DBus.Protocol;

namespace HoardQuest.Engine.Desktop;

/// <summary>Hands messages to the service that all Linux desktops have for them.</summary>
/// <param name="icon">The file with the game's icon.</param>
internal sealed class LinuxMessages(string icon) : IDesktopMessages, IDisposable
{
    private const string Service = "org.freedesktop.Notifications";
    private const string ServicePath = "/org/freedesktop/Notifications";

    // This name makes the whole message a button, which needs no words of its own.
    private static readonly string[] Press = ["default", ""];

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    private readonly ConcurrentDictionary<uint, TaskCompletionSource<bool>> _shown = [];
    private DBusConnection? _bus;

    public async Task<bool> Open()
    {
        try
        {
            return await Task.Run(Connect).WaitAsync(Patience, TimeProvider.System);
        }
        catch (Exception problem) when (problem is DBusExceptionBase or TimeoutException or DllNotFoundException)
        {
            // Without an address, the bus is looked for with a library of X11, which not every Wayland desktop has.
            return false;
        }
    }

    public async Task<bool> Show(string title, string text)
    {
        try
        {
            string[] abilities = await _bus!.CallMethodAsync(Ask(), static (answer, _) => answer.GetBodyReader().ReadArrayOfString());

            // The text may hold the name of another player, and such a service would take signs in it for formatting.
            string body = abilities.Contains("body-markup") ? SecurityElement.Escape(text) : text;
            uint id = await _bus.CallMethodAsync(Describe(title, body), static (answer, _) => answer.GetBodyReader().ReadUInt32());
            return await (_shown[id] = new TaskCompletionSource<bool>()).Task;
        }
        catch (DBusExceptionBase)
        {
            // The service has gone, as when the player signs out.
            return false;
        }
    }

    public void Dispose() => _bus?.Dispose();

    private async Task<bool> Connect()
    {
        if (DBusAddress.Session is not { } address)
        {
            return false;
        }

        _bus = new DBusConnection(address);
        await _bus.ConnectAsync();
        if (!(await _bus.ListServicesAsync()).Contains(Service) && !(await _bus.ListActivatableServicesAsync()).Contains(Service))
        {
            return false;
        }

        await Watch("ActionInvoked", isPress: true);
        await Watch("NotificationClosed", isPress: false);
        return true;
    }

    private async Task Watch(string signal, bool isPress) =>
        await _bus!.WatchSignalAsync(
            Service,
            ServicePath,
            Service,
            signal,
            static (message, _) => message.GetBodyReader().ReadUInt32(),
            (Notification<uint> gone) =>
            {
                if (gone.HasValue && _shown.TryRemove(gone.Value, out var shown))
                {
                    shown.TrySetResult(isPress);
                }
            },
            ObserverFlags.None,
            emitOnCapturedContext: false);

    private MessageBuffer Ask()
    {
        using var writer = _bus!.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ServicePath, Service, "GetCapabilities");
        return writer.CreateMessage();
    }

    private MessageBuffer Describe(string title, string body)
    {
        using var writer = _bus!.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, ServicePath, Service, "Notify", "susssasa{sv}i");
        writer.WriteString(title);
        writer.WriteUInt32(0);
        writer.WriteString(icon);
        writer.WriteString(title);
        writer.WriteString(body);
        writer.WriteArray(Press);
        writer.WriteDictionary(new Dictionary<string, VariantValue>());
        writer.WriteInt32(-1);
        return writer.CreateMessage();
    }
}
