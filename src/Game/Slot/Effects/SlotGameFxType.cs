namespace HoardQuest.Game.Slot.Effects;

/// <summary>The pictures that stand for an outcome.</summary>
public enum SlotGameFxType
{
    AttackFx = 0,
    RaidFx = 1,
    CampaignFx = 2,
    EnergyFx = 3,
    DefenceFx = 4,
    DuelGateFx = 5,
    DuelHealFx = 6,
    DuelTokenFX = 7,
}
