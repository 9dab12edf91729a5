namespace HoardQuest.Game.App.Loading;

/// <summary>A stage of a start that takes too long.</summary>
public sealed class LoaderStartException(string? userId, long milliseconds, string stage)
    : Exception($"UID: {userId} \nParameters: \n\tTime ms: {milliseconds}\tStage: {stage}");
