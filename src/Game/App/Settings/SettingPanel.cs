using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.App.Settings;

public sealed class SettingPanel : Node;
