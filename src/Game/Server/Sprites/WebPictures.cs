using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Loop;
using HoardQuest.Game.Server.Http;
using StbImageSharp;

namespace HoardQuest.Game.Server.Sprites;

/// <summary>Brings pictures from the web into the game, each under its address.</summary>
public sealed class WebPictures(PictureStore pictures, GameLoop loop, Connections connections)
{
    private const int LargestFile = 4 << 20;
    private const int LargestSide = 2048;

    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    /// <exception cref="HttpRequestException">The picture can't be downloaded.</exception>
    /// <exception cref="InvalidDataException">The address isn't one of the web, or leads to no picture, or to too large a one.</exception>
    public async Task<PictureId> Load(string url)
    {
        var address = new Uri(url);
        if (address.Scheme != Uri.UriSchemeHttp && address.Scheme != Uri.UriSchemeHttps)
        {
            throw new InvalidDataException("This is no address in the web.");
        }

        using var errand = loop.Errand();
        using var limit = new CancellationTokenSource(Patience, loop.WakingTime);
        using var response = await connections.Client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, limit.Token);
        response.EnsureSuccessStatusCode();
        await response.Content.LoadIntoBufferAsync(LargestFile, limit.Token);
        byte[] file = await response.Content.ReadAsByteArrayAsync(limit.Token);
        var (width, height, texels) = await Task.Run(() => Decode(file), limit.Token);
        pictures.Add(url, width, height, texels);
        return url;
    }

    private static (int Width, int Height, uint[] Texels) Decode(byte[] file)
    {
        using var stream = new PictureFile(file);
        if (ImageInfo.FromStream(stream) is not { Width: > 0 and <= LargestSide, Height: > 0 and <= LargestSide })
        {
            throw new InvalidDataException("This is no picture, or too large a one.");
        }

        stream.Position = 0;
        var image = ImageResult.FromStream(stream, ColorComponents.RedGreenBlueAlpha);
        uint[] texels = new uint[image.Width * image.Height];
        for (int i = 0; i < texels.Length; i++)
        {
            var texel = image.Data.AsSpan(i * 4, 4);
            uint alpha = texel[3];
            texels[i] = texel[0] * alpha / 255 | texel[1] * alpha / 255 << 8 | texel[2] * alpha / 255 << 16 | alpha << 24;
        }

        return (image.Width, image.Height, texels);
    }

    /// <summary>Can't be positioned behind its end, where the decoder would look for the rest of a truncated JPEG for ever.</summary>
    private sealed class PictureFile(byte[] file) : MemoryStream(file)
    {
        public override long Position
        {
            get => base.Position;
            set => base.Position = Math.Min(value, Length);
        }

        public override long Seek(long offset, SeekOrigin loc)
        {
            Position = base.Seek(offset, loc);
            return Position;
        }
    }
}
