using System.Runtime.InteropServices;

namespace HoardQuest.Engine.Sound;

/// <summary>
/// The device that MonoGame plays on, reached through OpenAL itself: MonoGame stays silent for good once its headphones are unplugged.
/// </summary>
internal sealed class OutputDevice
{
    private const string Library = "openal";
    private const int StopSourcesOnDisconnect = 0x19AB;
    private const int Connected = 0x313;
    private const int DeviceClock = 0x1600;

    private static readonly TimeSpan LongestStop = TimeSpan.FromSeconds(2);

    private readonly nint _context = alcGetCurrentContext();
    private readonly ReopenCall? _reopen;
    private long _played;

    public OutputDevice()
    {
        nint device = alcGetContextsDevice(_context);
        nint address = alcGetProcAddress(device, "alcReopenDeviceSOFT");
        if (address == 0)
        {
            return;
        }

        _reopen = Marshal.GetDelegateForFunctionPointer<ReopenCall>(address);
        alDisable(StopSourcesOnDisconnect);
    }

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate byte ReopenCall(nint device, nint name, nint attributes);

    /// <summary>The computer has something to play on.</summary>
    public static bool Exists()
    {
        nint device = alcOpenDevice(0);
        return device != 0 && alcCloseDevice(device) != 0;
    }

    /// <summary>Ends all that plays, before MonoGame closes the device. False if the sound server hangs, as closing would, too.</summary>
    public static bool TryStop()
    {
        var stopping = Task.Run(static () => alcDevicePauseSOFT(alcGetContextsDevice(alcGetCurrentContext())));
        return Task.WaitAny([stopping], LongestStop) >= 0;
    }

    /// <summary>It can change to another device, and MonoGame has not closed it.</summary>
    public bool CanMove => _reopen is not null && alcGetCurrentContext() == _context;

    /// <summary>
    /// Moves all that plays to the system's present device if the old one is gone or has played nothing since the last call.
    /// </summary>
    public void MoveIfGone()
    {
        nint device = alcGetContextsDevice(_context);
        alcGetIntegerv(device, Connected, 1, out int isConnected);

        // After PipeWire has restarted, the device still counts as connected, but its clock stands still.
        alcGetInteger64vSOFT(device, DeviceClock, 1, out long played);
        bool isGone = isConnected == 0 || played == _played;
        _played = played;

        // Without another device, OpenAL would go back to the old one and wait for it for good.
        if (isGone && Exists())
        {
            _reopen?.Invoke(device, 0, 0);
        }
    }

    [DllImport(Library, CallingConvention = CallingConvention.Cdecl)]
    private static extern nint alcOpenDevice(nint name);

    [DllImport(Library, CallingConvention = CallingConvention.Cdecl)]
    private static extern byte alcCloseDevice(nint device);

    [DllImport(Library, CallingConvention = CallingConvention.Cdecl)]
    private static extern void alcDevicePauseSOFT(nint device);

    [DllImport(Library, CallingConvention = CallingConvention.Cdecl)]
    private static extern nint alcGetCurrentContext();

    [DllImport(Library, CallingConvention = CallingConvention.Cdecl)]
    private static extern nint alcGetContextsDevice(nint context);

    [DllImport(Library, CallingConvention = CallingConvention.Cdecl)]
    private static extern nint alcGetProcAddress(nint device, [MarshalAs(UnmanagedType.LPUTF8Str)] string name);

    [DllImport(Library, CallingConvention = CallingConvention.Cdecl)]
    private static extern void alcGetIntegerv(nint device, int what, int size, out int value);

    [DllImport(Library, CallingConvention = CallingConvention.Cdecl)]
    private static extern void alcGetInteger64vSOFT(nint device, int what, int size, out long value);

    [DllImport(Library, CallingConvention = CallingConvention.Cdecl)]
    private static extern void alDisable(int capability);
}
