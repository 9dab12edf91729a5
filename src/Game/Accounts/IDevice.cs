using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Storage;

namespace HoardQuest.Game.Accounts;

/// <summary>This installation.</summary>
public interface IDevice
{
    /// <summary>Gives the installation's secret id, which opens the guest's account and never changes.</summary>
    Task<string> Identify();
}

/// <summary>Makes up an identifier at the first start and keeps it twice: an account whose key is lost opens to nobody.</summary>
public sealed class Installation(Preferences preferences, IPersistentManager records) : IDevice
{
    private const string Key = "installation";

    public async Task<string> Identify()
    {
        var copy = records.GetPersistentValue<InstallationCopy>();
        copy.Id = preferences.GetString(Key, copy.Id);
        records.Persist(copy);
        preferences.SetString(Key, copy.Id);
        await preferences.Save();
        return copy.Id;
    }
}

/// <summary>The identifier in the save file, in case the preferences are lost.</summary>
public sealed class InstallationCopy : IPersistent<InstallationCopy>
{
    public static JsonTypeInfo<InstallationCopy> Format => InstallationTypes.Default.InstallationCopy;

    public string Id { get; set; } = Guid.NewGuid().ToString("N");

    public string PersistentId => "installation";

    public void Restore(InstallationCopy data) => Id = data.Id;
}

[JsonSourceGenerationOptions(IgnoreReadOnlyProperties = true)]
[JsonSerializable(typeof(InstallationCopy))]
internal sealed partial class InstallationTypes : JsonSerializerContext;
