/*
 * Reads the index at the head of an atlas file into pages, sprites and raw figure data, and leaves
 * the packed pixels on the disk. Read checks the header, loads the index as one block and walks it
 * with a single reader: pages, then sprites, then figures. Nothing marks where a section starts,
 * so the helpers must take the fields in exactly the stored order. A page only gets the path and
 * the byte ranges of its bands, from which its texels can be unpacked later.
 */
using System.Text;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Drawing;

/// <summary>The index of one atlas: everything but its pixels.</summary>
internal sealed class AtlasFile
{
    private const uint Magic = 0x35415148; // "HQA5"
    private const int HeaderBytes = 8;

    private AtlasFile(string name, SpritePage[] pages) => (Name, Pages) = (name, pages);

    public string Name { get; }

    public SpritePage[] Pages { get; }

    public Sprite[] Sprites { get; private set; } = [];

    /// <summary>Figures as they are stored; most are never asked for.</summary>
    public List<(string Name, byte[] Data)> Figures { get; } = [];

    public static AtlasFile Read(string path)
    {
        using var file = File.OpenHandle(path);
        byte[] header = new byte[HeaderBytes];
        if (RandomAccess.Read(file, header, 0) < HeaderBytes || BitConverter.ToUInt32(header) != Magic)
        {
            throw new InvalidDataException($"{path} is not an atlas");
        }

        byte[] index = new byte[BitConverter.ToInt32(header, 4)];
        if (RandomAccess.Read(file, index, HeaderBytes) < index.Length)
        {
            throw new InvalidDataException($"{path} ends too early");
        }

        using var reader = new BinaryReader(new MemoryStream(index), Encoding.UTF8);
        // The pixels begin right behind the index: after an index of 1000 bytes the first band
        // lies at 1008. ReadPages moves this on by the length of each band, so it ends up as the
        // least size the file must have.
        long end = HeaderBytes + index.Length;
        var atlas = new AtlasFile(Path.GetFileNameWithoutExtension(path), ReadPages(reader, path, ref end));
        if (RandomAccess.GetLength(file) < end)
        {
            throw new InvalidDataException($"{path} ends too early");
        }

        // Sprites refer to their page and divide by its size, so the pages have to exist first.
        atlas.Sprites = atlas.ReadSprites(reader);
        for (int left = reader.ReadUInt16(); left > 0; left--)
        {
            atlas.Figures.Add((reader.ReadString(), reader.ReadBytes(reader.ReadInt32())));
        }

        return atlas;
    }

    private static SpritePage[] ReadPages(BinaryReader reader, string path, ref long offset)
    {
        bool staysWhole = reader.ReadBoolean();
        var pages = new SpritePage[reader.ReadByte()];
        for (int i = 0; i < pages.Length; i++)
        {
            int width = reader.ReadUInt16(), height = reader.ReadUInt16();
            int bandRows = reader.ReadUInt16();
            // Rounded up, so that a shorter last band counts too: 100 rows in bands of 32 give
            // (100 + 31) / 32 = 4.
            var bands = new PagePixels.Band[(height + bandRows - 1) / bandRows];
            for (int band = 0; band < bands.Length; band++)
            {
                int length = reader.ReadInt32();
                bands[band] = new PagePixels.Band(offset, length, reader.ReadBoolean(), reader.ReadInt32());
                offset += length;
            }

            pages[i] = new SpritePage(width, height, new PagePixels(path, width, height, bandRows, bands), staysWhole);
        }

        return pages;
    }

    private Sprite[] ReadSprites(BinaryReader reader)
    {
        var sprites = new Sprite[reader.ReadUInt16()];
        for (int i = 0; i < sprites.Length; i++)
        {
            string name = reader.ReadString();
            var size = new Vector2(reader.ReadInt16(), reader.ReadInt16());
            var trim = ReadRectangle(reader);
            int page = reader.ReadByte();
            var place = ReadRectangle(reader);
            var slice = reader.ReadBoolean()
                ? new Margins(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle())
                : default;
            var over = new Sprite[reader.ReadByte()];
            for (int layer = 0; layer < over.Length; layer++)
            {
                // The number is a place in the array being filled, so a layer has to be stored
                // before the sprite that uses it: later entries are still null.
                over[layer] = sprites[reader.ReadInt16()];
            }

            short[] skyline = [.. Enumerable.Range(0, reader.ReadByte()).Select(_ => reader.ReadInt16())];
            sprites[i] = new Sprite(name, size, trim, slice, Pages[page], Uv(place, Pages[page]), over, skyline);
        }

        return sprites;
    }

    private static Rectangle ReadRectangle(BinaryReader reader) =>
        new(reader.ReadInt16(), reader.ReadInt16(), reader.ReadInt16(), reader.ReadInt16());

    /// <summary>
    /// The casts prevent a division of whole numbers: a left edge at 256 on a page 1024 wide gives
    /// 0.25, not 0.
    /// </summary>
    private static Vector4 Uv(Rectangle place, SpritePage page) => new(
        (float)place.Left / page.Width, (float)place.Top / page.Height, (float)place.Right / page.Width, (float)place.Bottom / page.Height);
}
