using System.Globalization;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using R3;

namespace HoardQuest.Game.Foundation.Loading;

/// <summary>Replaces the game on the screens with that of a player who has just signed in.</summary>
public interface IAccountSwitch
{
    /// <summary>Whether the loaders' own names for what they do are shown. They say nothing to a player.</summary>
    bool NamesStages { get; }

    /// <summary>
    /// The changes that have been asked for. Two at once would show the game of one player and change that of the other.
    /// </summary>
    OneByOne Changes { get; }

    /// <summary>Creates one such change, which begins with <see cref="IDataLoaderStrategy.Initialize"/>.</summary>
    IDataLoaderStrategy Create();
}

public static class AccountSwitchExtensions
{
    /// <summary>Lets the player go to another game, behind a window that says so, as soon as all earlier changes are over.</summary>
    public static Task Change(
        this IAccountSwitch accountSwitch, IWindowManager windows, TextKey text, Func<WaitBlockerWindow, Task> change) =>
        accountSwitch.Changes.Do(async () =>
        {
            var wait = windows.ForceShow(new WaitBlockerWindow());
            wait.SetPrimaryText(text);
            try
            {
                await change(wait);
            }
            finally
            {
                wait.Close();
            }
        });

    /// <summary>Makes the change, and tells in a window how far it is. A step that fails is repeated when the player asks for it.</summary>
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
            : string.Create(CultureInfo.InvariantCulture, $"{share:P2}"));
    }
}
