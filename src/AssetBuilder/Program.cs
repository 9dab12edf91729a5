using HoardQuest.AssetBuilder;

if (args is ["notices", var licences, var published, var notices])
{
    try
    {
        File.WriteAllText(notices, new Notices(licences).Write(File.ReadLines(published)));
        return 0;
    }
    catch (AssetException fault)
    {
        Console.WriteLine(fault.ToBuildError());
        return 1;
    }
}

if (args.Length is not (2 or 3))
{
    Console.Error.WriteLine("usage: HoardQuest.AssetBuilder ASSETS OUTPUT [SOURCES]");
    Console.Error.WriteLine("       HoardQuest.AssetBuilder notices LICENCES PUBLISHED-FILES OUTPUT");
    return 2;
}

var faults = new AssetBuild(Path.GetFullPath(args[0]), Path.GetFullPath(args[1]), args.ElementAtOrDefault(2)).Run();
foreach (var fault in faults)
{
    Console.WriteLine(fault.ToBuildError());
}

return faults.Count == 0 ? 0 : 1;
