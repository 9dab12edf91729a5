using HoardQuest.Game.Village.Visits;

namespace HoardQuest.Game.Village.Raid;

/// <summary>Says what has been dug up.</summary>
public sealed class RaidEndPanel : VisitEndPanel;
