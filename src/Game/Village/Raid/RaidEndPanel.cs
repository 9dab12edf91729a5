using HoardQuest.Game.Village.Attack;

namespace HoardQuest.Game.Village.Raid;

/// <summary>Says what has been dug up.</summary>
public sealed class RaidEndPanel : VisitEndPanel;
