using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server.Sprites;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Faces that roll down through a round window, too fast for the eye, until the rival's stops there.</summary>
internal sealed class DuelAvatarListController : Node
{
    private const int Faces = 10;
    private const float RollSpeedMax = 7000;
    private const float SpeedUpTime = 0.5f;
    private const float StopTime = 0.6f;

    // At full speed a face is smeared over this share of its height. Below the least blur each face can be made out.
    private const float FullBlur = 0.75f;
    private const float LeastBlur = 0.25f;
    private const int Smears = 24;
    private const int PointsOfArc = 10;

    private readonly Picture[] _icons = [.. Enumerable.Range(0, Faces).Select(static _ => new Picture(GuestProfileSettings.Unknown))];
    [Inject] private readonly PictureStore _pictures = null!;
    [Inject] private readonly UrlSpritesContainer _sprites = null!;
    private bool _isRolling = true;
    private float _rollSpeed;
    private float _place;

    /// <summary>Slows down, and ends when this face stands still in the window.</summary>
    public Motion Stop(PictureId rival)
    {
        // With this way, the faces begin to slow down from their present speed.
        int last = (int)((_place + (_rollSpeed * StopTime / 3)) / Height) + 2;
        (_isRolling, _icons[last % _icons.Length].Id) = (false, rival);
        float way = (last * Height) - _place;
        return Motions.To(1, 0, StopTime, left =>
        {
            _place = (last * Height) - (way * left * left * left);
            _rollSpeed = 3 * way / StopTime * left * left;
        }).SetEase(Ease.Linear).OwnedBy(this);
    }

    protected override void Created()
    {
        foreach (var icon in _icons)
        {
            _sprites.LoadSpriteInto(icon).Forget();
        }
    }

    protected override void Update()
    {
        if (_isRolling)
        {
            float seconds = GameLoop.Current.Delta;
            _rollSpeed = MathF.Min(RollSpeedMax, _rollSpeed + (seconds * RollSpeedMax / SpeedUpTime));
            _place += _rollSpeed * seconds;
        }
    }

    protected override void Paint(Canvas canvas)
    {
        float blur = _rollSpeed / RollSpeedMax;
        int smears = blur > LeastBlur ? Smears : 1;
        for (int i = 0; i < smears; i++)
        {
            // Each layer takes an equal share of the picture.
            float place = _place + (blur * FullBlur * Height * i / smears), alpha = 1f / (i + 1);
            int face = (int)(place / Height);
            PaintFace(canvas, _icons[face % _icons.Length].Id, (face * Height) - place, alpha);
            PaintFace(canvas, _icons[(face + 1) % _icons.Length].Id, ((face + 1) * Height) - place, alpha);
        }
    }

    /// <summary>Paints what can be seen through the window of a face that stands so far above its middle.</summary>
    private void PaintFace(Canvas canvas, PictureId icon, float above, float alpha)
    {
        var sprite = _pictures.Get(icon);
        float radius = Height / 2;
        float from = MathF.Asin(Math.Clamp((above / radius) - 1, -1, 1)), to = MathF.Asin(Math.Clamp((above / radius) + 1, -1, 1));
        if (to - from < 0.01f || canvas.Pictures.TextureFor(sprite) is not { } texture)
        {
            return;
        }

        Span<Vector2> corners = stackalloc Vector2[2 * PointsOfArc], uvs = stackalloc Vector2[2 * PointsOfArc];
        for (int i = 0; i < corners.Length; i++)
        {
            // Up on the right, and down again on the left.
            bool isRight = i < PointsOfArc;
            var (sin, cos) = MathF.SinCos(MathHelper.Lerp(from, to, (isRight ? i : corners.Length - 1 - i) / (PointsOfArc - 1f)));
            corners[i] = new Vector2(isRight ? cos : -cos, sin) * radius;
            var (trim, uv) = (sprite.Trim, sprite.Uv);
            float x = ((corners[i].X / Height) + 0.5f) * sprite.Size.X, y = (0.5f - ((corners[i].Y - above) / Height)) * sprite.Size.Y;
            uvs[i] = new Vector2(
                MathHelper.Lerp(uv.X, uv.Z, Math.Clamp((x - trim.Left) / trim.Width, 0, 1)),
                MathHelper.Lerp(uv.Y, uv.W, Math.Clamp((y - trim.Top) / trim.Height, 0, 1)));
        }

        canvas.Shape(texture, corners, uvs, new Color(Color.White, alpha));
    }
}
