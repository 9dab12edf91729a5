/*
 * Counts clicks that follow each other closely and, on enough of them, puts the profile's Uid on
 * the clipboard. The callback runs only if a profile is loaded and the clipboard took the text.
 */
using HoardQuest.Engine.Desktop;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;

namespace HoardQuest.Game.Player;

/// <summary>Copies the player's id when something is clicked again and again, for the talk with the support.</summary>
public sealed class CopyUIDHelper(Live<IPlayerModel> playerModel, IClipboard clipboard, GameLoop loop)
{
    private const int ClicksBeforeCopy = 4;

    private static readonly TimeSpan LongestPause = TimeSpan.FromMilliseconds(1500);

    private long _menuOpeningTime = loop.RealTime.GetTimestamp();
    private int _menuOpeningCount;

    public Action? UIDCopiedCallback { get; set; }

    public void Click()
    {
        bool isQuick = loop.RealTime.GetElapsedTime(_menuOpeningTime) < LongestPause;
        _menuOpeningTime = loop.RealTime.GetTimestamp();
        // A slow click sets the count to 0, so four quick ones must follow it, five in all. Each
        // further quick click copies again.
        _menuOpeningCount = isQuick ? _menuOpeningCount + 1 : 0;
        if (_menuOpeningCount >= ClicksBeforeCopy && playerModel.Value.Profile.CurrentValue is { } profile && clipboard.Copy(profile.Uid))
        {
            UIDCopiedCallback?.Invoke();
        }
    }
}
