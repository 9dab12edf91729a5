using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace HoardQuest.AssetBuilder;

/// <summary>Remembers from which contents each product was made, so that only what changed is made again.</summary>
public sealed class ProductLog
{
    private readonly Lock _lock = new();
    private readonly string _folder;
    private readonly string _file;
    private readonly Dictionary<string, Product> _before;
    private readonly Dictionary<string, Product> _now = [];

    public ProductLog(string folder)
    {
        _folder = folder;
        _file = Path.Combine(folder, "products.json");
        _before = Read(_file);
    }

    /// <summary>Makes a product unless it is there already, made from the same contents.</summary>
    public void Make(string name, string hash, Func<IEnumerable<string>> make)
    {
        if (_before.TryGetValue(name, out var known)
            && known.Hash == hash
            && known.Files.All(file => File.Exists(Path.Combine(_folder, file))))
        {
            Keep(name, known);
            return;
        }

        // Saved first: a run that fails or is stopped may have replaced some of the files, and then the old hash no longer fits them.
        Keep(name, new Product("", known?.Files ?? []));
        Save();
        string[] files = [.. make().Select(file => Path.GetRelativePath(_folder, file).Replace('\\', '/'))];
        Keep(name, new Product(hash, files));
    }

    /// <summary>
    /// Deletes the products that this run neither made nor kept. Only for a run without faults: products that failed would be deleted, too.
    /// </summary>
    public void RemoveOrphans()
    {
        var wanted = _now.Values.SelectMany(product => product.Files).ToHashSet();
        foreach (string file in _before.Values.SelectMany(product => product.Files).Where(file => !wanted.Contains(file)))
        {
            File.Delete(Path.Combine(_folder, file));
        }

        _before.Clear();
    }

    public void Save()
    {
        lock (_lock)
        {
            var all = new SortedDictionary<string, Product>(_before, StringComparer.Ordinal);
            foreach (var (name, product) in _now)
            {
                all[name] = product;
            }

            File.WriteAllText(_file, JsonSerializer.Serialize(all));
        }
    }

    /// <summary>One hash over the names and contents of files, wherever their folder lies.</summary>
    public static string Hash(string folder, IEnumerable<string> files, string salt = "")
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(salt));
        foreach (string file in files.Order(StringComparer.Ordinal))
        {
            byte[] content = File.ReadAllBytes(file);
            hash.AppendData(Encoding.UTF8.GetBytes($"\n{Path.GetRelativePath(folder, file).Replace('\\', '/')} {content.Length}\n"));
            hash.AppendData(content);
        }

        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    private static Dictionary<string, Product> Read(string file)
    {
        try
        {
            return File.Exists(file) ? JsonSerializer.Deserialize<Dictionary<string, Product>>(File.ReadAllText(file)) ?? [] : [];
        }
        catch (JsonException)
        {
            return []; // A build that was killed while writing: everything is made again.
        }
    }

    private void Keep(string name, Product product)
    {
        lock (_lock)
        {
            _now[name] = product;
        }
    }

    private sealed record Product(string Hash, string[] Files);
}
