using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Accounts;

/// <summary>This installation.</summary>
public interface IDevice
{
    /// <summary>Never changes, is known to nobody else, and so opens the guest's account.</summary>
    string UniqueIdentifier { get; }
}

/// <summary>Makes up an identifier at the first start and keeps it.</summary>
public sealed class Installation(Preferences preferences) : IDevice
{
    private const string Key = "installation";

    public string UniqueIdentifier
    {
        get
        {
            if (!preferences.HasKey(Key))
            {
                preferences.SetString(Key, Guid.NewGuid().ToString("N"));
                preferences.Save();
            }

            return preferences.GetString(Key);
        }
    }
}
