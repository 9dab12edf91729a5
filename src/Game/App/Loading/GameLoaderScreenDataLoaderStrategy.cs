using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server.Windows;

namespace HoardQuest.Game.App.Loading;

/// <summary>Loads everything when the game starts.</summary>
public sealed class GameLoaderScreenDataLoaderStrategy(Container container, ServerErrorWindowTaskController retry, Log log)
    : DataLoaderStrategy(retry, log, GameLoaders.CreateForStart(container), "user data finished");
