using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Engine.Drawing;

/// <summary>The picture of a frame, the groups that are laid onto it, and their way to the graphics card.</summary>
internal sealed class Composition(GraphicsDevice device) : IDisposable
{
    private readonly SpriteEffect _effect = new(device);
    private readonly RenderTargetBinding[] _target = new RenderTargetBinding[1];
    private readonly Sheet _picture = new();
    private readonly List<Sheet> _groups = [];
    private int _groupCount;
    private Viewport _whole;
    private Viewport _window;

    /// <summary>Where to paint now.</summary>
    public Sheet Sheet { get; private set; } = null!;

    /// <summary>Pixels for each unit of the window.</summary>
    public float PixelScale => _window.Width / Stage.Width;

    public int DrawCalls { get; private set; }

    /// <summary>Begins a picture as large as the present render target allows.</summary>
    public void Begin()
    {
        _whole = FindTarget();
        _window = Letterbox.Fit(_whole.Width, _whole.Height);
        _groupCount = 0;
        _picture.Clear();
        Sheet = _picture;
    }

    /// <summary>Paints what follows on a sheet of its own, until <see cref="EndGroup"/> is called with the result.</summary>
    public Sheet BeginGroup()
    {
        if (_groupCount == _groups.Count)
        {
            _groups.Add(new Sheet());
        }

        var below = Sheet;
        Sheet = _groups[_groupCount++];
        Sheet.Clear();
        Sheet.Fit(device, _window.Width, _window.Height);
        return below;
    }

    /// <summary>Ends the group and returns the texture that will hold it, to be painted onto the sheet below.</summary>
    public Texture2D EndGroup(Sheet below)
    {
        var group = Sheet.Target!;
        Sheet = below;
        return group;
    }

    public void Send()
    {
        DrawCalls = 0;
        if (_groupCount > 0)
        {
            SendGroups();
        }

        device.Viewport = _whole;
        device.Clear(Color.Black);
        device.Viewport = _window;
        Send(_picture);
        device.Viewport = _whole;
    }

    public void Dispose()
    {
        _effect.Dispose();
        _groups.ForEach(static group => group.Dispose());
    }

    private Viewport FindTarget()
    {
        if (device.RenderTargetCount > 0)
        {
            device.GetRenderTargets(_target);
            if (_target[0].RenderTarget is Texture2D target)
            {
                return new Viewport(0, 0, target.Width, target.Height);
            }
        }

        return new Viewport(0, 0, device.PresentationParameters.BackBufferWidth, device.PresentationParameters.BackBufferHeight);
    }

    private void SendGroups()
    {
        bool isForScreen = device.RenderTargetCount == 0;

        // A later group may be part of an earlier one, so it has to be drawn first.
        for (int i = _groupCount - 1; i >= 0; i--)
        {
            device.SetRenderTarget(_groups[i].Target);
            device.Clear(Color.Transparent);
            Send(_groups[i]);
        }

        if (isForScreen)
        {
            device.SetRenderTarget(null);
        }
        else
        {
            device.SetRenderTargets(_target);
        }
    }

    private void Send(Sheet sheet)
    {
        device.BlendState = BlendState.AlphaBlend;
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = RasterizerState.CullNone;
        device.SamplerStates[0] = SamplerState.LinearClamp;
        _effect.TransformMatrix = Matrix.CreateScale(PixelScale, -PixelScale, 1) * Matrix.CreateTranslation(0, _window.Height, 0);
        _effect.CurrentTechnique.Passes[0].Apply();
        sheet.Send(device);
        DrawCalls += sheet.Batches;
    }
}
