using System.Runtime.InteropServices;

namespace HoardQuest.Engine.Desktop;

/// <summary>
/// Mistakes that the Linux desktop reports. Its library ends the program for each, even while SDL only tries whether there is OpenGL.
/// </summary>
internal static class XErrors
{
    private static readonly HandlerCall Ignore = static (_, _) => 0;

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate int HandlerCall(nint display, nint error);

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    private delegate nint SetHandlerCall(HandlerCall handler);

    public static void Survive()
    {
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libX11.so.6", out nint library))
        {
            Marshal.GetDelegateForFunctionPointer<SetHandlerCall>(NativeLibrary.GetExport(library, "XSetErrorHandler"))(Ignore);
        }
    }
}
