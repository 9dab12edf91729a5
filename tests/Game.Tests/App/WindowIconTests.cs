/*
 * Reads the icon embedded beside Pictures and checks the bytes of the bitmap directly, without
 * decoding it as an image.
 */
using System.Buffers.Binary;

namespace HoardQuest.Game.Tests.App;

public sealed class WindowIconTests
{
    /// <summary>Without a resource of just this name the window shows the library's own icon, and says nothing.</summary>
    [Fact]
    public void The_window_finds_a_square_icon_with_clear_corners()
    {
        using var stream = typeof(Pictures).Assembly.GetManifestResourceStream("Icon.bmp");
        Assert.NotNull(stream);
        byte[] icon = new byte[stream.Length];
        stream.ReadExactly(icon);

        Assert.Equal("BM"u8, icon.AsSpan(0, 2));
        int pixels = BinaryPrimitives.ReadInt32LittleEndian(icon.AsSpan(10));
        int width = BinaryPrimitives.ReadInt32LittleEndian(icon.AsSpan(18));
        // A bitmap whose rows run from top to bottom has a negative height.
        int height = Math.Abs(BinaryPrimitives.ReadInt32LittleEndian(icon.AsSpan(22)));
        Assert.Equal(width, height);
        Assert.Equal(0, icon[pixels + 3]);
        // Four bytes a pixel, the last being alpha. At 32 by 32 the middle is pixel 16 * 32 + 16 =
        // 528, its alpha 2,115 bytes after the first pixel. The first pixel stored is a corner
        // whichever way the rows run.
        Assert.Equal(255, icon[pixels + (height / 2 * width + width / 2) * 4 + 3]);
    }
}
