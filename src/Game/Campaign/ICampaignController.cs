using HoardQuest.Game.Campaign.Hud;
using HoardQuest.Game.Campaign.Map;

namespace HoardQuest.Game.Campaign;

/// <summary>The campaign map as its scene and its lessons see it.</summary>
public interface ICampaignController
{
    IReadOnlyList<CityView> Cities { get; }

    /// <summary>The way to a city that riots.</summary>
    FocusRiotButtonController FocusRiotButton { get; }

    /// <summary>A siege is under way, or its end is being celebrated.</summary>
    bool IsBesieging { get; }

    /// <summary>The way home is open. Whom a siege has brought here uses it first.</summary>
    bool MayLeave { get; }

    /// <summary>Asks how the map stands now and puts everything up.</summary>
    Task Initialization();

    /// <summary>Chooses where the player looks first.</summary>
    void BuildMap();

    /// <summary>The player sees the map now.</summary>
    void ShowMap();

    /// <summary>Takes the player to a city.</summary>
    void LookAt(CityView city);

    /// <summary>Besieges a city of the enemy.</summary>
    void Attack(int cityId);

    /// <summary>Puts down a riot in one of the player's cities.</summary>
    void Defeat(int cityId);

    /// <summary>Says something short about a city that was tapped.</summary>
    void ShowCityHint(int modelId);
}
