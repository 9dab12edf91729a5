using System.Globalization;
using HoardQuest.Game.Foundation.Windows;
using R3;

namespace HoardQuest.Game.Foundation.Loading;

/// <summary>Puts the game of somebody who has just signed in on the screens, where another player's was open.</summary>
public interface IAccountSwitch
{
    /// <summary>Whether the loaders' own names for what they do are shown. They say nothing to a player.</summary>
    bool NamesStages { get; }

    /// <summary>One such change, which has still to be begun.</summary>
    IDataLoaderStrategy Create();
}

public static class AccountSwitchExtensions
{
    /// <summary>Makes the change, and tells in a window how far it is. What fails on the way is tried again at the player's word.</summary>
    public static async Task Run(this IAccountSwitch accountSwitch, WaitBlockerWindow wait)
    {
        var load = accountSwitch.Create();
        string stage = "";
        load.OnStageChanged += next =>
        {
            stage = next;
            Show(load.Progress.CurrentValue);
        };
        using var progress = load.Progress.Subscribe(Show);
        await load.Initialize();

        void Show(float share) => wait.SetSecondaryText(accountSwitch.NamesStages
            ? string.Create(CultureInfo.InvariantCulture, $"{stage} ({share:P2})")
            : string.Create(CultureInfo.InvariantCulture, $"{share:P0}"));
    }
}
