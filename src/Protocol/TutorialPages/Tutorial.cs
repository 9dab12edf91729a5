using HoardQuest.Protocol.Server;

namespace HoardQuest.Protocol.TutorialPages;

/// <summary>The guided steps that the player has taken.</summary>
public sealed record TutorialGetDataResponse : IResponse
{
    public IReadOnlyList<CompletedTutorialPagesDataRecord> completedPages { get; init => field = value ?? []; } = [];
}

/// <summary>Stores the guided steps that the player has taken.</summary>
public sealed class TutorialSetDataRequest(CompletedTutorialPagesData data)
    : Request<TutorialSetDataResponse>($"guest/tutor/setdata/{ProtocolJson.Write(data)}");

/// <summary>The guided steps as they are stored.</summary>
public sealed record CompletedTutorialPagesData
{
    public IReadOnlyList<CompletedTutorialPagesDataRecord> CompletedPages { get; init => field = value ?? []; } = [];
}

/// <summary>How far the player has come on one page of the tutorial.</summary>
public sealed record CompletedTutorialPagesDataRecord(string PageId = "", int CompletedValue = 0, bool IsFinished = false);

/// <summary>Whether the steps were stored.</summary>
public sealed record TutorialSetDataResponse : IResponse
{
    public bool success { get; init; }
}
