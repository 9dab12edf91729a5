using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;

namespace HoardQuest.Gallery;

/// <summary>
/// A small scene that shows one screen, window or effect with sample data. It is found by its class name: "slot-coins" is SlotCoins.
/// </summary>
public abstract class Exhibit
{
    /// <summary>Seconds after which its picture is taken.</summary>
    public virtual double At => 1;

    /// <summary>The languages in which the exhibit is drawn.</summary>
    public virtual IReadOnlyList<string> Languages => ["en-us"];

    /// <summary>Whether its texts may be too small to be read in passing, since no player meets them.</summary>
    public virtual bool MayBeSmall => false;

    /// <summary>Puts what is to be seen on the stage.</summary>
    public abstract void Build(GameSystems systems);

    /// <summary>Plays with it and throws when something is wrong; runs after the picture was taken.</summary>
    public virtual void Play(HeadlessGame game)
    {
    }

    /// <summary>Installs the game's texts, in the language in which the exhibit is drawn.</summary>
    protected static void InstallTexts(GameSystems systems)
    {
        var texts = new LocalService(systems.Preferences, systems.Log, systems.ContentFolder, systems.Languages);
        texts.Initialize();
        systems.Container.Bind<ITextTable>().FromInstance(texts);
    }

    public static IReadOnlyList<(string Name, Type Type)> All { get; } =
    [
        .. typeof(Exhibit).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Exhibit)) && !type.IsAbstract)
            .Select(type => (NameOf(type), type))
            .OrderBy(exhibit => exhibit.Item1, StringComparer.Ordinal),
    ];

    public static Exhibit? Create(string name) =>
        All.FirstOrDefault(exhibit => exhibit.Name == name).Type is { } type ? (Exhibit)Activator.CreateInstance(type)! : null;

    private static string NameOf(Type type) =>
        string.Concat(type.Name.Select((letter, i) =>
            char.IsUpper(letter) ? (i > 0 ? "-" : "") + char.ToLowerInvariant(letter) : letter.ToString()));
}
