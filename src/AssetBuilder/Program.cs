using HoardQuest.AssetBuilder;
using HoardQuest.AssetBuilder.Android;

try
{
    switch (args)
    {
        case ["notices", var licences, var published, var notices]:
            File.WriteAllText(notices, new Notices(licences).Write(File.ReadLines(published)));
            return 0;
        case ["android-json", "production" or "development", var settings]:
            AndroidGoogleServicesGenerator.GenerateJsonFile(
                AndroidGoogleServicesGenerator.GenerateCurrentOptions(settings, IsProduction()));
            return 0;
        case ["android-xml", "production" or "development", var settings, var resources]:
            AndroidGoogleServicesGenerator.GenerateXmlFile(
                AndroidGoogleServicesGenerator.GenerateCurrentOptions(settings, IsProduction()), resources);
            return 0;
        case ["android-exported", "production" or "development", var export]:
            BuildConfigurator.PostExport(export, IsProduction());
            return 0;
        case ["android-json" or "android-xml" or "android-exported", not ("production" or "development"), ..]:
            Console.Error.WriteLine($"There is no environment \"{args[1]}\". Name production or development.");
            return 2;
        case ["notices" or "android-json" or "android-xml" or "android-exported", ..]:
        default:
            Console.Error.WriteLine("""
                usage: HoardQuest.AssetBuilder ASSETS OUTPUT [SOURCES]
                       HoardQuest.AssetBuilder notices LICENCES PUBLISHED-FILES OUTPUT
                       HoardQuest.AssetBuilder android-json production|development SETTINGS
                       HoardQuest.AssetBuilder android-xml production|development SETTINGS RESOURCES
                       HoardQuest.AssetBuilder android-exported production|development FOLDER
                """);
            return 2;
        case [var assets, var output, .. { Length: < 2 } sources]:
            var faults = new AssetBuild(Path.GetFullPath(assets), Path.GetFullPath(output), sources.FirstOrDefault()).Run();
            foreach (var fault in faults)
            {
                Console.WriteLine(fault.ToBuildError());
            }

            return faults.Count == 0 ? 0 : 1;
    }
}
catch (AssetException fault)
{
    Console.WriteLine(fault.ToBuildError());
    return 1;
}
catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"{problem.Message} Without arguments, this program lists what it needs.");
    return 1;
}

bool IsProduction() => args[1] == "production";
