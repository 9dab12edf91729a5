using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Campaign.Map;

/// <summary>Clouds that drift over the window, wherever the map is moved. They hide no city's name.</summary>
public sealed class SkyView : Node
{
    private const float ClearTime = 0.3f;

    private readonly Camera _camera;
    private Motion? _fade;

    public SkyView(Camera camera, IEnumerable<MapCloud> clouds)
    {
        (_camera, Size, Pivot) = (camera, new Vector2(Stage.Width, Stage.Height), Vector2.Zero);
        Children = [.. clouds.Select(static cloud => new CloudAnimation(cloud))];
    }

    /// <summary>Hides the clouds while there is a siege to see, or brings them back.</summary>
    public void Clear(bool isClear)
    {
        _fade?.Kill();
        _fade = this.FadeTo(isClear ? 0 : 1, ClearTime).OwnedBy(this);
    }

    protected override void LateUpdate() => (Position, Scale) = (_camera.ToWorld(Vector2.Zero), 1 / _camera.Zoom);
}
