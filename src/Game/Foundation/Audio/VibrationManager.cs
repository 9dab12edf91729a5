/*
 * Passes vibration requests on to the device's provider if it can vibrate and the player's switch
 * is on. The switch is read from the preferences at construction and written back when it changes;
 * without a provider, one that does nothing takes its place.
 */
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>Makes the player's device vibrate.</summary>
public interface IVibrationProvider
{
    void Vibrate(int millis);

    bool VibrationIsAllowed { get; }
}

/// <summary>A desktop, which can't vibrate.</summary>
public sealed class BaseVibrationProvider : IVibrationProvider
{
    public bool VibrationIsAllowed => false;

    public void Vibrate(int millis)
    {
    }
}

/// <summary>Lets the device vibrate if it can, unless the player has switched that off.</summary>
public sealed class VibrationManager
{
    private const string PrefsKey = "VibrationPrefsKey";

    private readonly Preferences _preferences;
    private readonly IVibrationProvider _vibration;
    private bool _vibrationReady;

    public VibrationManager(Preferences preferences, IVibrationProvider? vibration = null)
    {
        (_preferences, _vibration) = (preferences, vibration ?? new BaseVibrationProvider());
        LoadPersistingState();
    }

    /// <summary>Whether there is anything to switch on or off.</summary>
    public bool VibrationAllowed => _vibration.VibrationIsAllowed;

    public bool VibrationReady
    {
        get => _vibrationReady;
        set
        {
            if (_vibrationReady == value)
            {
                return;
            }

            // Saving reads the property, so the field has to change first.
            _vibrationReady = value;
            SavePersistingState();
        }
    }

    public void Vibrate(int millis)
    {
        if (VibrationReady && VibrationAllowed)
        {
            _vibration.Vibrate(millis);
        }
    }

    /// <summary>
    /// A missing entry counts as on, and a number other than 1 as off. The field is set directly,
    /// because the property would save what was just read.
    /// </summary>
    public void LoadPersistingState() => _vibrationReady = _preferences.GetInt(PrefsKey, 1) == 1;

    public void SavePersistingState()
    {
        _preferences.SetInt(PrefsKey, VibrationReady ? 1 : 0);
        _preferences.Save();
    }
}
