using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Screens;

/// <summary>One of the screens that lie side by side, each the home of a feature.</summary>
public abstract class ChunkScreen : Node
{
    private const float LiftTime = 0.2f;

    private static readonly Color Mist = new(0x87, 0x66, 0xD7);

    [Inject] private readonly PictureStore _pictures = null!;

    protected ChunkScreen() => Size = new Vector2(Stage.Width, Stage.Height);

    /// <summary>Raised when a rebuild is over. True if the feature now shows the player's present state.</summary>
    public event Action<bool>? OnFinishedRebuild;

    public Point GridPosition { get; private set; }

    /// <summary>The feature can be played.</summary>
    public bool IsInit { get; protected set; }

    public void Initialization(Point gridPosition, Vector2 realPosition) => (GridPosition, Position) = (gridPosition, realPosition);

    /// <summary>Builds the feature anew, for instance because somebody else has signed in.</summary>
    public abstract void Rebuild();

    /// <summary>Runs <see cref="Rebuild"/> and completes when it is over.</summary>
    public async Task BuildFeature()
    {
        TaskCompletionSource built = new();
        OnFinishedRebuild += Finish;
        try
        {
            Rebuild();
            await built.Task;
        }
        finally
        {
            OnFinishedRebuild -= Finish;
        }

        void Finish(bool successful) => built.TrySetResult();
    }

    /// <summary>
    /// Loads the pictures while the player is on the way to this screen. A mist covers the screen until the visible ones are there.
    /// </summary>
    public void FetchPictures()
    {
        var pictures = FindAll<Picture>()
            .ToLookup(static picture => picture is { IsOn: true, Alpha: > 0 }, picture => _pictures.Get(picture.Id));
        var seen = _pictures.Load(pictures[true]);
        _ = _pictures.Load(pictures[false]);
        if (!seen.IsCompleted)
        {
            LiftMist(seen).Forget();
        }
    }

    protected void OnRebuildFinished(bool successful)
    {
        IsInit |= successful;
        OnFinishedRebuild?.Invoke(successful);
    }

    private async Task LiftMist(Task pictures)
    {
        var mist = Add(new ColorRect(Mist) { Anchor = Anchor.Stretch });
        await pictures;
        await mist.FadeTo(0, LiftTime).OwnedBy(mist);
        mist.Destroy();
    }
}
