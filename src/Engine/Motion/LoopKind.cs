namespace HoardQuest.Engine.Motion;

/// <summary>How a tween goes on after one pass.</summary>
public enum LoopKind
{
    /// <summary>Each pass begins at the start again.</summary>
    Restart,

    /// <summary>Every second pass runs backwards.</summary>
    BackAndForth,
}
