namespace HoardQuest.Engine.Text;

/// <summary>Names a text that the game has in every language.</summary>
public readonly record struct TextKey(string Key);
