/*
 * Binds SDL functions by name to static delegate fields, which callers use like methods. The first
 * use of the class loads the library and then looks up the functions through Find; the delegate
 * types give the native signatures, and the structs mirror SDL's memory. Static fields are set in
 * the order they are written, so Library must stay above the fields that call Find. If the library
 * or a single function is missing, the whole class fails with a TypeInitializationException, which
 * Notice.ShowDamage catches.
 */
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Desktop;

/// <summary>Calls to SDL that MonoGame keeps to itself, made to the very library that it has loaded.</summary>
internal static class Sdl
{
    /// <summary>
    /// Bits of what GetWindowFlags returns. Several can be set at once, so test them with &amp;:
    /// 0x240 holds both this one and the next.
    /// </summary>
    public const uint WindowIsMinimised = 0x40;
    public const uint WindowHasFocus = 0x200;
    /// <summary>
    /// Event types from here on. They stand in the first four bytes of an event, where
    /// SdlEventWatch reads them.
    /// </summary>
    public const int Quit = 0x100;
    /// <summary>
    /// SDL leaves this type off by default, so WindowsMessages turns it on through EventState while
    /// a message is shown.
    /// </summary>
    public const int SystemNews = 0x201;
    public const int KeyDown = 0x300;
    public const int TextInput = 0x303;
    public const int MouseMotion = 0x400;
    public const int MouseButtonDown = 0x401;
    public const int MouseButtonUp = 0x402;
    public const int MouseWheel = 0x403;

    public static readonly nint Library = Load();
    public static readonly GetWindowFlagsCall GetWindowFlags = Find<GetWindowFlagsCall>("SDL_GetWindowFlags");
    public static readonly WindowCall RestoreWindow = Find<WindowCall>("SDL_RestoreWindow");
    public static readonly WindowCall RaiseWindow = Find<WindowCall>("SDL_RaiseWindow");
    /// <summary>
    /// Succeeds only if the caller has put SDL's version into the struct beforehand, as
    /// WindowsMessages does.
    /// </summary>
    public static readonly GetWindowInfoCall GetWindowInfo = Find<GetWindowInfoCall>("SDL_GetWindowWMInfo");
    /// <summary>
    /// A state of 1 lets events of a type through and 0 drops them. The result is the state before
    /// the call.
    /// </summary>
    public static readonly EventStateCall EventState = Find<EventStateCall>("SDL_EventState");
    public static readonly SetClipboardTextCall SetClipboardText = Find<SetClipboardTextCall>("SDL_SetClipboardText");
    /// <summary>
    /// The result is UTF-8 memory that the caller owns and must give to Free once it is read.
    /// </summary>
    public static readonly GetClipboardTextCall GetClipboardText = Find<GetClipboardTextCall>("SDL_GetClipboardText");
    public static readonly GetModStateCall GetModState = Find<GetModStateCall>("SDL_GetModState");
    /// <summary>
    /// The list and its strings are one block: a single call to Free releases them, so the codes
    /// must be copied first.
    /// </summary>
    public static readonly GetPreferredLocalesCall GetPreferredLocales = Find<GetPreferredLocalesCall>("SDL_GetPreferredLocales");
    public static readonly IsScreenSaverEnabledCall IsScreenSaverEnabled = Find<IsScreenSaverEnabledCall>("SDL_IsScreenSaverEnabled");
    public static readonly ScreenSaverCall EnableScreenSaver = Find<ScreenSaverCall>("SDL_EnableScreenSaver");
    public static readonly ScreenSaverCall DisableScreenSaver = Find<ScreenSaverCall>("SDL_DisableScreenSaver");
    /// <summary>
    /// The name belongs to SDL and must not be given to Free. It is 0 while no video driver is
    /// running.
    /// </summary>
    public static readonly GetCurrentVideoDriverCall GetCurrentVideoDriver = Find<GetCurrentVideoDriverCall>("SDL_GetCurrentVideoDriver");
    public static readonly GetDisplayUsableBoundsCall GetDisplayUsableBounds =
        Find<GetDisplayUsableBoundsCall>("SDL_GetDisplayUsableBounds");
    public static readonly GetGlobalMouseStateCall GetGlobalMouseState = Find<GetGlobalMouseStateCall>("SDL_GetGlobalMouseState");
    public static readonly GetPointDisplayIndexCall GetPointDisplayIndex = Find<GetPointDisplayIndexCall>("SDL_GetPointDisplayIndex");
    public static readonly GetWindowDisplayIndexCall GetWindowDisplayIndex = Find<GetWindowDisplayIndexCall>("SDL_GetWindowDisplayIndex");
    public static readonly GetCurrentDisplayModeCall GetCurrentDisplayMode = Find<GetCurrentDisplayModeCall>("SDL_GetCurrentDisplayMode");
    public static readonly SetSwapIntervalCall SetSwapInterval = Find<SetSwapIntervalCall>("SDL_GL_SetSwapInterval");
    public static readonly ShowSimpleMessageBoxCall ShowSimpleMessageBox = Find<ShowSimpleMessageBoxCall>("SDL_ShowSimpleMessageBox");
    /// <summary>
    /// Memory that SDL hands over has to go back through this call, since Marshal's own methods use
    /// a different allocator.
    /// </summary>
    public static readonly FreeCall Free = Find<FreeCall>("SDL_free");
    public static readonly SetHintCall SetHint = Find<SetHintCall>("SDL_SetHint");
    public static readonly EventWatchCall AddEventWatch = Find<EventWatchCall>("SDL_AddEventWatch");
    /// <summary>
    /// Needs the same address and data as the call to AddEventWatch, or SDL finds nothing to
    /// remove.
    /// </summary>
    public static readonly EventWatchCall RemoveEventWatch = Find<EventWatchCall>("SDL_DelEventWatch");

    /// <summary>
    /// SDL uses the C calling convention, so the delegates name it. On 32-bit Windows the default
    /// differs, and the stack would be left wrong.
    /// </summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate uint GetWindowFlagsCall(nint window);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate void WindowCall(nint window);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int GetWindowInfoCall(nint window, ref SystemWindow info);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate byte EventStateCall(uint type, int state);

    /// <summary>
    /// SDL expects UTF-8. Without the attribute, Windows would convert the string to its ANSI code
    /// page and could lose letters such as Cyrillic ones.
    /// </summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int SetClipboardTextCall([MarshalAs(UnmanagedType.LPUTF8Str)] string text);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate nint GetClipboardTextCall();

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int GetModStateCall();

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate nint GetPreferredLocalesCall();

    /// <summary>
    /// SDL's boolean is a whole int, in which 0 means no.
    /// </summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int IsScreenSaverEnabledCall();

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate void ScreenSaverCall();

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate nint GetCurrentVideoDriverCall();

    /// <summary>
    /// MonoGame's Rectangle holds four ints in the order X, Y, Width, Height, just as SDL's does,
    /// so SDL can fill it directly.
    /// </summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int GetDisplayUsableBoundsCall(int display, out Rectangle bounds);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate uint GetGlobalMouseStateCall(out int x, out int y);

    /// <summary>
    /// SDL wants a pointer to the point, and "in" passes its address without a copy back.
    /// </summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int GetPointDisplayIndexCall(in Point point);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int GetWindowDisplayIndexCall(nint window);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int GetCurrentDisplayModeCall(int display, out DisplayMode mode);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int SetSwapIntervalCall(int pictures);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int ShowSimpleMessageBoxCall(
        uint flags, [MarshalAs(UnmanagedType.LPUTF8Str)] string title, [MarshalAs(UnmanagedType.LPUTF8Str)] string message, nint window);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate void FreeCall(nint memory);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int SetHintCall([MarshalAs(UnmanagedType.LPUTF8Str)] string name, [MarshalAs(UnmanagedType.LPUTF8Str)] string value);

    /// <summary>
    /// Takes a bare address, which doesn't keep the delegate behind it alive. The caller must hold
    /// that delegate until the watch is removed.
    /// </summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate void EventWatchCall(nint watch, nint data);

    /// <summary>
    /// SDL ignores the result for a watch, so returning 0 doesn't drop the event.
    /// </summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate int EventWatch(nint data, nint message);

    /// <summary>
    /// SDL writes into this memory by position, so the order and types of the fields must stay.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    public readonly struct DisplayMode
    {
        public readonly uint Format;
        public readonly int Width;
        public readonly int Height;
        public readonly int RefreshRate;
        public readonly nint DriverData;
    }

    /// <summary>The window as the system knows it.</summary>
    [StructLayout(LayoutKind.Sequential, Size = 128)]
    public struct SystemWindow
    {
        /// <summary>
        /// The first of three version bytes. The other two lie in the gap before System, which
        /// starts at byte 4, and stay 0. The Size of 128 leaves room for what SDL writes beyond the
        /// named fields.
        /// </summary>
        public byte MajorVersion;
        public int System;
        /// <summary>
        /// The start of a part that differs for each window system; on Windows it is the window's
        /// HWND.
        /// </summary>
        public nint Handle;
    }

    /// <summary>
    /// Searches by way of this assembly and throws if nothing is found, which makes the class fail
    /// to initialise.
    /// </summary>
    private static nint Load()
    {
        string name = OperatingSystem.IsWindows() ? "SDL2.dll" : OperatingSystem.IsMacOS() ? "libSDL2-2.0.0.dylib" : "libSDL2-2.0.so.0";
        return NativeLibrary.Load(name, typeof(Sdl).Assembly, null);
    }

    /// <summary>
    /// Throws if the library doesn't export the name. T must match the native signature, since
    /// nothing checks it here.
    /// </summary>
    private static T Find<T>(string name)
        where T : Delegate =>
        Marshal.GetDelegateForFunctionPointer<T>(NativeLibrary.GetExport(Library, name));
}
