using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Accounts;

/// <summary>This installation.</summary>
public interface IDevice
{
    /// <summary>Gives what never changes, is known to nobody else, and so opens the guest's account.</summary>
    Task<string> Identify();
}

/// <summary>Makes up an identifier at the first start and keeps it.</summary>
public sealed class Installation(Preferences preferences) : IDevice
{
    private const string Key = "installation";

    public async Task<string> Identify()
    {
        if (!preferences.HasKey(Key))
        {
            preferences.SetString(Key, Guid.NewGuid().ToString("N"));
        }

        // An account whose key is lost opens to nobody.
        await preferences.Save();
        return preferences.GetString(Key);
    }
}
