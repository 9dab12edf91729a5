using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace HoardQuest.Gallery;

/// <summary>Draws exhibits without a screen and saves their pictures.</summary>
internal sealed class Studio : IDisposable
{
    private readonly Host _host = new();
    private readonly RenderTarget2D _target;

    public Studio(float scale)
    {
        _host.RunOneFrame();
        _target = new RenderTarget2D(_host.GraphicsDevice, (int)(Stage.Width * scale), (int)(Stage.Height * scale));
    }

    /// <summary>
    /// Draws the exhibit after so many seconds, then lets it run its own checks. Gives the draw calls that its picture took.
    /// </summary>
    public int Visit(Exhibit exhibit, string language, double seconds, string file)
    {
        // The library frees disposed textures only when the next picture is presented.
        _host.GraphicsDevice.Present();

        using var game = new HeadlessGame(new Surroundings { Device = _host.GraphicsDevice, Languages = [language] });
        using var canvas = new Canvas(_host.GraphicsDevice, game.Systems.Pictures);
        exhibit.Build(game.Systems);
        game.Step();
        LoadPictures(game, canvas);
        game.Run(seconds);
        LoadPictures(game, canvas);
        Save(file);
        int calls = canvas.DrawCalls;
        if (!exhibit.MayBeSmall)
        {
            SmallTexts.Refuse(game);
        }

        TightTexts.Refuse(game);
        exhibit.Play(game);
        return game.Problems.Count == 0 ? calls : throw new AggregateException("Something went wrong inside the game.", game.Problems);
    }

    /// <summary>Saves a row of pictures, to look at a motion: the first one after so many seconds, the others at equal distances.</summary>
    public void Film(Exhibit exhibit, string language, double seconds, string file, int pictures, double every)
    {
        using var game = new HeadlessGame(new Surroundings { Device = _host.GraphicsDevice, Languages = [language] });
        using var canvas = new Canvas(_host.GraphicsDevice, game.Systems.Pictures);
        exhibit.Build(game.Systems);
        game.Step();
        LoadPictures(game, canvas);
        for (int i = 0; i < pictures; i++)
        {
            game.Run(i == 0 ? seconds : every);
            LoadPictures(game, canvas);
            Save(Path.ChangeExtension(file, $".{i + 1:00}.png"));
        }
    }

    /// <summary>Lets a <see cref="PlayedGame"/> use this studio's graphics device, so that <see cref="Draw"/> can draw it.</summary>
    public Surroundings Open(Surroundings around) => around with { Device = _host.GraphicsDevice };

    /// <summary>Saves what a game that was prepared by <see cref="Open"/> shows now.</summary>
    public void Draw(HeadlessGame game, string file)
    {
        using var canvas = new Canvas(_host.GraphicsDevice, game.Systems.Pictures);
        LoadPictures(game, canvas);
        Save(file);
    }

    public void Dispose()
    {
        _target.Dispose();
        _host.Dispose();
    }

    // Drawing a picture requests the page that it lies on, which other threads load.
    private void LoadPictures(HeadlessGame game, Canvas canvas)
    {
        do
        {
            while (game.Systems.Pictures.IsLoading)
            {
                game.Systems.Pictures.Update(game.Loop.RealTime.Seconds);
                Thread.Yield();
            }

            _host.GraphicsDevice.SetRenderTarget(_target);
            canvas.Draw(game.Stage);
            _host.GraphicsDevice.SetRenderTarget(null);
        }
        while (game.Systems.Pictures.IsLoading);
    }

    private void Save(string file)
    {
        var pixels = new Color[_target.Width * _target.Height];
        _target.GetData(pixels);
        if (pixels.Distinct().Take(3).Count() < 3)
        {
            throw new InvalidOperationException("The picture is empty.");
        }

        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var stream = File.Create(file);
        _target.SaveAsPng(stream, _target.Width, _target.Height);
    }

    private sealed class Host : Microsoft.Xna.Framework.Game
    {
        public Host() => _ = new GraphicsDeviceManager(this) { GraphicsProfile = GraphicsProfile.HiDef };
    }
}
