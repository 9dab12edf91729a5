/*
 * Keeps, in order of the calls, each address that WebAddress accepts, as it returns it; others
 * give false and leave no entry.
 */
namespace HoardQuest.Engine.Desktop;

/// <summary>Remembers the pages in place of showing them.</summary>
public sealed class MemoryWebPages : IWebPages
{
    private readonly List<string> _opened = [];

    public IReadOnlyList<string> Opened => _opened;

    public bool Open(string url)
    {
        if (!WebAddress.TryRead(url, out string? address))
        {
            return false;
        }

        _opened.Add(address);
        return true;
    }
}
