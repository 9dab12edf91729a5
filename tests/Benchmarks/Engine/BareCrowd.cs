/*
 * Draws the coins and outlined labels of Crowd with plain SpriteBatch and FontStashSharp calls, as
 * the yardstick for the node tree. The constructor does what is needed only once: it finds the
 * coin's texture, loads both fonts and computes where each label starts. Frame then advances the
 * clock and draws everything in one batch. Positions, sizes and texts come from Crowd in its own
 * units, and Scale turns them into pixels.
 */
using FontStashSharp;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using FontStyle = HoardQuest.Engine.Text.FontStyle;

namespace HoardQuest.Benchmarks.Engine;

/// <summary>The same picture as <see cref="Crowd"/>, by hand: nothing but the calls that draw it, sorted by texture.</summary>
internal sealed class BareCrowd : IDisposable
{
    private const float Scale = Workbench.PixelsPerUnit;

    /// <summary>FontStashSharp counts a font's size from the highest to the lowest letter, the game's sizes count the em.</summary>
    private const float HeightOfEm = 1.362f;

    private readonly SpriteBatch _batch;
    private readonly Texture2D _texture;
    private readonly Rectangle _source;
    private readonly Vector2 _origin;
    private readonly float _coinScale;
    private readonly FontSystem _fill = new();
    private readonly FontSystem _outline =
        new(new FontSystemSettings { FontLoader = new OutlineFontLoader(FontStore.OutlineShare / HeightOfEm) });
    private readonly SpriteFontBase _fillFont;
    private readonly SpriteFontBase _outlineFont;
    private readonly (string Text, Vector2 At)[] _labels;
    private double _time;

    public BareCrowd(GraphicsDevice device, PictureStore pictures)
    {
        _batch = new SpriteBatch(device);
        var coin = pictures.Get(Pictures.IconCoin);
        _texture = pictures.TextureFor(coin)!;
        _source = new Rectangle(
            (int)MathF.Round(coin.Uv.X * _texture.Width), (int)MathF.Round(coin.Uv.Y * _texture.Height), coin.Trim.Width, coin.Trim.Height);
        // The origin counts from the corner of the trimmed source, so the trim's offset is taken
        // off the middle of the whole picture: 100 pixels wide with 10 trimmed on the left gives
        // 50 - 10 = 40.
        _origin = coin.Size / 2 - coin.Trim.Location.ToVector2();
        _coinScale = Crowd.CoinSize / coin.Size.X * Scale;

        byte[] font = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "content/fonts/HoardQuest-Black.ttf"));
        _fill.AddFont(font);
        _outline.AddFont(font);
        _fillFont = _fill.GetFont(Crowd.TextSize * HeightOfEm * Scale);
        _outlineFont = _outline.GetFont(Crowd.TextSize * HeightOfEm * Scale);
        // Must come last, since StartOf measures the texts with _fillFont.
        _labels = [.. Enumerable.Range(0, Crowd.Labels).Select(i => (Crowd.TextOf(i), StartOf(Crowd.TextOf(i), Crowd.PlaceOf(i))))];
    }

    public void Frame()
    {
        _time += 1 / 60.0;
        _batch.GraphicsDevice.Clear(Color.Black);
        _batch.Begin();
        var middle = new Vector2(Stage.Width, Stage.Height) / 2;
        for (int i = 0; i < Crowd.Coins; i++)
        {
            // Crowd counts y upward and SpriteBatch counts it downward, hence the -1.
            var at = middle + Crowd.PositionOf(i, _time) * new Vector2(1, -1);
            _batch.Draw(_texture, at * Scale, _source, Color.White, 0, _origin, _coinScale, SpriteEffects.None, 0);
        }

        // Shadow, outline and fill each pass over all labels, because later calls cover earlier
        // ones and this order rarely changes the texture. The shadow lies 44 * 0.07 * 0.5 = 1.54
        // pixels lower.
        DrawTexts(_outlineFont, FontStyle.DefaultInk, Crowd.TextSize * 0.07f * Scale);
        DrawTexts(_outlineFont, FontStyle.DefaultInk, 0);
        DrawTexts(_fillFont, Color.White, 0);
        _batch.End();
    }

    public void Dispose()
    {
        _batch.Dispose();
        _fill.Dispose();
        _outline.Dispose();
    }

    private void DrawTexts(SpriteFontBase font, Color color, float down)
    {
        foreach (var (text, at) in _labels)
        {
            font.DrawText(_batch, text, at + new Vector2(0, down), color);
        }
    }

    private Vector2 StartOf(string text, Place place)
    {
        // Half of the room that the text leaves centres it; this is in pixels, as the font is
        // already scaled.
        var room = new Vector2(place.Width, place.Height) * Scale - new Vector2(_fillFont.MeasureString(text).X, _fillFont.LineHeight);
        return new Vector2(place.X, place.Y) * Scale + room / 2;
    }
}
