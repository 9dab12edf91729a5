using System.Numerics;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Touch;
using HoardQuest.Engine.Typing;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace HoardQuest.Engine.Nodes;

/// <summary>Everything there is to see: the present scene, and the nodes that outlive it.</summary>
public sealed class Stage : IFrameTask
{
    /// <summary>The stage is always so many units wide and high, whatever the size of the window.</summary>
    public const float Width = 1080;
    public const float Height = 1920;

    private static readonly Bounds Window = new(0, 0, Width, Height);

    private readonly HookList _started = new(static node => node.RunStarted());
    private readonly HookList _fixedUpdates = new(static node => node.RunFixedUpdate());
    private readonly HookList _updates = new(static node => node.RunUpdate());
    private readonly HookList _lateUpdates = new(static node => node.RunLateUpdate());
    private readonly List<Block> _blocks = [];
    private readonly List<Node> _rehearsed = [];
    private long _blocksAdded;

    public Stage(Container container)
    {
        Touches = new Touches(this);
        Keyboard = new Keyboard(Touches);
        Permanent.EnterStage(this, container);
        AddBlock(Permanent);
    }

    /// <summary>The nodes that survive a change of scene, fixed to the window.</summary>
    public Node Permanent { get; } = new() { Size = new(Width, Height), Pivot = default };

    public Scene? Scene { get; private set; }

    public Touches Touches { get; }

    public Keyboard Keyboard { get; }

    /// <summary>The scene's nodes are about to be destroyed.</summary>
    public event Action<Scene>? SceneEnding;

    /// <summary>Ends the present scene and opens another one.</summary>
    public void Show(Scene scene)
    {
        EndScene();
        Scene = scene;
        scene.World.EnterStage(this, scene.Container);
        scene.Interface.EnterStage(this, scene.Container);
        AddBlock(scene.World);
        AddBlock(scene.Interface);
        scene.Opened();
    }

    /// <summary>Ends everything there is.</summary>
    public void Close()
    {
        EndScene();
        Permanent.Destroy();
    }

    /// <summary>The node that windows and the like are added to, so that they end with the present scene.</summary>
    public Node Foreground => Scene?.Interface ?? Permanent;

    /// <summary>The first node of this kind in the present scene or among the permanent ones.</summary>
    public T? Find<T>(string? tag = null)
        where T : class => Scene?.World.Find<T>(tag) ?? Scene?.Interface.Find<T>(tag) ?? Permanent.Find<T>(tag);

    public IEnumerable<T> FindAll<T>(string? tag = null)
        where T : class =>
        (Scene is null ? [] : Scene.World.FindAll<T>(tag).Concat(Scene.Interface.FindAll<T>(tag))).Concat(Permanent.FindAll<T>(tag));

    /// <summary>
    /// Paints a node and all that lies in it, even hidden parts, invisibly in the next frame. Drawing something for the first time
    /// takes longer, so it is better done behind a loading screen than in the middle of play.
    /// </summary>
    public void Rehearse(Node node) => _rehearsed.Add(node);

    public void Draw(Canvas canvas)
    {
        foreach (var node in _rehearsed)
        {
            canvas.Look(ViewOf(node), Bounds.Everything);
            node.Rehearse(canvas);
        }

        _rehearsed.Clear();
        foreach (var block in _blocks)
        {
            if (!block.Node.IsShownInTree(out float alpha))
            {
                continue;
            }

            canvas.Look(ViewOf(block), SightOf(block));
            block.Node.Draw(canvas, alpha);
        }
    }

    /// <summary>Finds the nodes that will take touches at a point of the window once the camera rests, topmost first.</summary>
    public void Hit(Vector2 window, List<Node> hits) => Hit(window, Scene?.Camera.ViewAtGoal ?? Matrix3x2.Identity, hits);

    /// <summary>Finds the nodes that take touches at a point of the window when the world is seen through this matrix.</summary>
    internal void Hit(Vector2 window, Matrix3x2 view, List<Node> hits)
    {
        // What lies beside the stage, such as the next screen, can't be seen, and so can't be pressed.
        if (!Window.Contains(window))
        {
            return;
        }

        for (int i = _blocks.Count - 1; i >= 0; i--)
        {
            var block = _blocks[i];
            if (block.Node.IsOn && Matrix3x2.Invert(block.IsInWorld ? view : Matrix3x2.Identity, out var back))
            {
                block.Node.Hit(back.Map(window), hits);
            }
        }
    }

    void IFrameTask.ReadInput()
    {
        _started.RunOnce();
        Touches.Read();
        Keyboard.Read();
    }

    void IFrameTask.FixedUpdate() => _fixedUpdates.Run();

    void IFrameTask.Update() => _updates.Run();

    void IFrameTask.LateUpdate() => _lateUpdates.Run();

    internal void Register(Node node, Hooks hooks, bool hasStarted)
    {
        if ((hooks & Hooks.Started) != 0 && !hasStarted)
        {
            _started.Add(node);
        }

        if ((hooks & Hooks.FixedUpdate) != 0)
        {
            _fixedUpdates.Add(node);
        }

        if ((hooks & Hooks.Update) != 0)
        {
            _updates.Add(node);
        }

        if ((hooks & Hooks.LateUpdate) != 0)
        {
            _lateUpdates.Add(node);
        }
    }

    internal void Unregister(Node node, Hooks hooks)
    {
        if ((hooks & ~(Hooks.Paint | Hooks.Touched)) == 0)
        {
            return;
        }

        _started.Remove(node);
        _fixedUpdates.Remove(node);
        _updates.Remove(node);
        _lateUpdates.Remove(node);
    }

    internal void AddBlock(Node node)
    {
        RemoveBlock(node);
        var block = new Block(node, IsInWorld(node), node.Order ?? 0, _blocksAdded++);
        int place = _blocks.FindIndex(other => other.CompareTo(block) > 0);
        _blocks.Insert(place < 0 ? _blocks.Count : place, block);
    }

    internal void RemoveBlock(Node node) => _blocks.RemoveAll(block => block.Node == node);

    internal Matrix3x2 ViewOf(Node node) => IsInWorld(node) ? Scene!.Camera.View : Matrix3x2.Identity;

    /// <summary>From the node's root to the window once the camera rests: the player aims at what will be seen then.</summary>
    internal Matrix3x2 AimOf(Node node) => IsInWorld(node) ? Scene!.Camera.ViewAtGoal : Matrix3x2.Identity;

    /// <summary>Whether the node's middle is in the window once the camera rests.</summary>
    internal bool WillShow(Node node) => Window.Contains((node.Matrix * AimOf(node)).Map(node.Rectangle.Center));

    private void EndScene()
    {
        if (Scene is not { } scene)
        {
            return;
        }

        _rehearsed.Clear();
        SceneEnding?.Invoke(scene);
        scene.World.Destroy();
        scene.Interface.Destroy();
        Scene = null;
        scene.Container.Dispose();
    }

    private Matrix3x2 ViewOf(in Block block) => block.IsInWorld ? Scene!.Camera.View : Matrix3x2.Identity;

    private Bounds SightOf(in Block block) => block.IsInWorld ? Scene!.Camera.Sight : Window;

    private bool IsInWorld(Node node)
    {
        while (node.Parent is { } parent)
        {
            node = parent;
        }

        return node == Scene?.World;
    }

    private readonly record struct Block(Node Node, bool IsInWorld, int Order, long Number)
    {
        public int CompareTo(in Block other) =>
            IsInWorld != other.IsInWorld ? other.IsInWorld.CompareTo(IsInWorld)
            : Order != other.Order ? Order.CompareTo(other.Order)
            : Number.CompareTo(other.Number);
    }
}
