/*
 * Scales and shifts one picture so that the seen part of its sprite fills the node's box, on
 * creation and whenever the id is set.
 */
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Building;

/// <summary>A building as large as its place allows, be it a hut or a palace. It stands on the place's lower edge.</summary>
public sealed class HouseIcon : Node
{
    private readonly Picture _picture = new(Pictures.IconVillage);
    [Inject] private readonly PictureStore _pictures = null!;

    public HouseIcon() => Children = [_picture];

    public PictureId Id
    {
        get => _picture.Id;
        set
        {
            _picture.Id = value;
            Fit();
        }
    }

    protected override void Created() => Fit();

    private void Fit()
    {
        // An id set before injection is only stored, and Created fits it later.
        if (_pictures is null)
        {
            return;
        }

        var sprite = _pictures.Get(_picture.Id);
        var seen = sprite.Seen;
        // The tighter side decides: a seen part of 368 by 230 in a box of 184 by 184 gives
        // min(0.5, 0.8) = 0.5.
        float scale = Math.Min(Width / seen.Width, Height / seen.Height);
        _picture.Size = sprite.Size * scale;
        _picture.Position = new Vector2(
            ((sprite.Size.X / 2) - seen.Center.X) * scale,
            ((seen.Bottom - (sprite.Size.Y / 2)) * scale) - (Height / 2));
    }
}
