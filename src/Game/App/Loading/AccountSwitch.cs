using HoardQuest.Engine.Injection;
using HoardQuest.Game.Foundation.Loading;

namespace HoardQuest.Game.App.Loading;

/// <inheritdoc cref="IAccountSwitch"/>
public sealed class AccountSwitch(Container container) : IAccountSwitch
{
    public IDataLoaderStrategy Create() => container.Create<InGameAccountSwitchDataLoaderStrategy>();
}
