using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;

namespace HoardQuest.Game.Campaign;

/// <summary>The campaign map as its scene and its lessons see it.</summary>
public interface ICampaignController
{
    IReadOnlyList<CityView> Cities { get; }

    /// <summary>The button that leads to a city that riots.</summary>
    FocusRiotButtonController FocusRiotButton { get; }

    /// <summary>Whether a siege is under way, a conquest is being celebrated, or a riot is being put down.</summary>
    bool IsBusy { get; }

    /// <summary>Whether the player may go home. An attack that a spin has won has to be made first, if there is a city for it.</summary>
    bool MayLeave { get; }

    /// <summary>Asks how the map stands now and puts everything up.</summary>
    Task Initialization();

    /// <summary>Chooses where the player looks first.</summary>
    void BuildMap();

    /// <summary>Called when the map has come into sight.</summary>
    void ShowMap();

    /// <summary>Glides to a city.</summary>
    void ShowCity(int cityId);

    /// <summary>Besieges a city of the enemy.</summary>
    void Attack(int cityId);

    /// <summary>Puts down a riot in one of the player's cities.</summary>
    void Defeat(int cityId);

    /// <summary>Shows a short hint over a city, unless the player has an attack for it.</summary>
    void ShowCityHint(int modelId);
}
