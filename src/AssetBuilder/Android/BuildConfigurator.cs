namespace HoardQuest.AssetBuilder.Android;

/// <summary>What the build of a package for Android does after its export.</summary>
public static class BuildConfigurator
{
    public const string BundleId = "com.lanternbay.hoardquest";

    /// <summary>Gives the expansion file the name under which Android looks for it.</summary>
    public static void PostExport(string folder, bool isProduction)
    {
        string name = $"main.{Environment.GetEnvironmentVariable("HOARDQUEST_ANDROID_BUNDLE_VERSION")}.{BundleId}.obb";
        if (Directory.EnumerateFiles(folder, "*.obb").FirstOrDefault() is { } expansion)
        {
            File.Move(expansion, Path.Combine(folder, name));
        }
        else
        {
            Console.WriteLine($".obb file has not been found. Rename it manually to: {name}");
        }

        Console.WriteLine($"[BuildConfigurator.PostExport{(isProduction ? "Prod" : "Dev")}Build]: Executed");
    }
}
