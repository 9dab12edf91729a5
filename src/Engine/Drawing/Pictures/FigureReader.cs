/*
 * Turns the bytes of one figure into FigureData in a single pass from front to back; the methods
 * share the reader's position. C# evaluates arguments from left to right, so the order of
 * arguments in each constructor call is the order of fields in the data, and swapping two would
 * misread what follows.
 */
using System.Text;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Drawing;

/// <summary>Reads a figure as the asset builder wrote it.</summary>
internal sealed class FigureReader(BinaryReader reader)
{
    public static FigureData Read(string name, byte[] data, Sprite[] sprites)
    {
        using var reader = new BinaryReader(new MemoryStream(data), Encoding.UTF8);
        return new FigureReader(reader).Read(name, sprites);
    }

    private FigureData Read(string name, Sprite[] sprites)
    {
        var size = new Vector2(reader.ReadInt16(), reader.ReadInt16());
        // The last number picks from the sprites passed in, so their order must match the one that
        // the figure's numbers count on.
        var parts = List(() =>
            new FigurePart(reader.ReadString(), reader.ReadInt16(), ReadVector(), reader.ReadBoolean(), sprites[reader.ReadInt16()]));
        var points = List(() => new FigurePoint(reader.ReadString(), reader.ReadInt16(), ReadVector()));
        var clips = List(ReadClip);
        return new FigureData(name, size, parts, points, clips.ToDictionary(clip => clip.Name));
    }

    private FigureClip ReadClip()
    {
        var (name, length, loop) = (reader.ReadString(), reader.ReadSingle(), reader.ReadBoolean());
        // Channels are stored by part, with the part's number once before its list: two parts with
        // 3 and 1 channels give 4 here.
        FigureChannel[] channels = [.. List(ReadPart).SelectMany(channels => channels)];
        var swaps = List(() => new FigureSwap(reader.ReadString(), List(() => (int)reader.ReadInt16()), List(ReadSwapKey)));
        var events = List(() => new FigureEvent(reader.ReadString(), reader.ReadSingle(), reader.ReadSingle()));
        return new FigureClip(name, length, loop, channels, swaps, events);
    }

    private FigureChannel[] ReadPart()
    {
        int part = reader.ReadInt16();
        return List(() => new FigureChannel(part, (FigureProperty)reader.ReadByte(), List(ReadKey)));
    }

    private FigureKey ReadKey() => new(reader.ReadSingle(), ReadVector(), (FigureEasing)reader.ReadByte());

    private FigureSwapKey ReadSwapKey() => new(reader.ReadSingle(), reader.ReadInt16());

    private Vector2 ReadVector() => new(reader.ReadSingle(), reader.ReadSingle());

    /// <summary>
    /// The count is one byte ahead of the items, so a list holds 255 at most, and 0 gives an empty
    /// array.
    /// </summary>
    private T[] List<T>(Func<T> read)
    {
        var items = new T[reader.ReadByte()];
        for (int i = 0; i < items.Length; i++)
        {
            items[i] = read();
        }

        return items;
    }
}
