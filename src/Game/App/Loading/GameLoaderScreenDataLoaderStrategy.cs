using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.App.Loading;

/// <summary>Loads everything when the game starts.</summary>
public sealed class GameLoaderScreenDataLoaderStrategy(Container container, IWindowManager windowManager, Log log)
    : DataLoaderStrategy(windowManager, log, GameLoaders.CreateForStart(container));
