namespace HoardQuest.Game.Foundation.Loading;

/// <summary>Puts the game of somebody who has just signed in on the screens, where another player's was open.</summary>
public interface IAccountSwitch
{
    /// <summary>One such change, which has still to be begun.</summary>
    IDataLoaderStrategy Create();
}
