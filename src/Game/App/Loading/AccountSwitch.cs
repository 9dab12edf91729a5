/*
 * Asks the container for a loading strategy each time an account switch needs one, while Changes
 * stays the same object for as long as this one lives.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Loading;
using HoardQuest.Game.Foundation.Startup;

namespace HoardQuest.Game.App.Loading;

/// <inheritdoc cref="IAccountSwitch"/>
public sealed class AccountSwitch(Container container, ProjectBuildSettings build) : IAccountSwitch
{
    public bool NamesStages => build.DebugLoadingStages;

    public OneByOne Changes { get; } = new();

    public IDataLoaderStrategy Create() => container.Create<InGameAccountSwitchDataLoaderStrategy>();
}
