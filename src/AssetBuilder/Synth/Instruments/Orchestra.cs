using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth.Instruments;

/// <summary>The instruments that a recipe can ask for.</summary>
public static class Orchestra
{
    private static readonly Dictionary<string, Func<Settings, IInstrument>> Players = new()
    {
        ["pluck"] = settings => new Pluck(settings),
        ["struck"] = settings => new Struck(settings),
        ["bell"] = settings => new Bell(settings),
        ["drum"] = settings => new Drum(settings),
        ["tone"] = settings => new Tone(settings),
        ["throat"] = settings => new Throat(settings),
        ["noise"] = settings => new Noise(settings),
    };

    public static IInstrument Hire(string name, Settings settings) =>
        Players.TryGetValue(name, out var player)
            ? player(settings)
            : throw new FormatException($"there is no instrument '{name}'; there are {string.Join(", ", Players.Keys)}");
}
