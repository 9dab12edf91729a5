using System.ComponentModel;
using System.Diagnostics;

namespace HoardQuest.Engine.Desktop;

/// <summary>The player's own browser, opened the way the desktop does it.</summary>
public sealed class WebPages : IWebPages
{
    public bool Open(string url)
    {
        if (!WebAddress.TryRead(url, out string? address))
        {
            return false;
        }

        try
        {
            using var opener = Process.Start(Opener(address));
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }

    // Windows opens the address itself, the others get it as a single argument. So no part of it can act as a command.
    private static ProcessStartInfo Opener(string address) =>
        OperatingSystem.IsWindows()
            ? new ProcessStartInfo(address) { UseShellExecute = true }
            : new ProcessStartInfo(OperatingSystem.IsMacOS() ? "/usr/bin/open" : "xdg-open", [address]);
}
