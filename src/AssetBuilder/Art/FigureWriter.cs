/*
 * Turns the layers of a drawing, and the JSON of clips that lies beside its SVG, into one block of
 * bytes. Write makes an instance for one figure, and its methods append to the shared stream: size
 * and parts first, then points, then clips. Lists start with their count and carry no other marks,
 * so a reader must follow exactly the same order. Names of parts, properties and easings are
 * checked and become indexes, which for parts means the place in _parts. What doesn't fit ends the
 * writing with an AssetException that names the file and a line.
 */
using System.Numerics;
using System.Text.Json;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>Checks a figure's clips against its parts and writes both in the form that the game reads.</summary>
public sealed class FigureWriter : IDisposable
{
    // The game reads these as numbers, so both are in the order of the engine's FigureProperty and FigureEasing.
    private static readonly string[] Properties = ["turn", "move", "scale", "alpha"];
    private static readonly string[] Easings = ["linear", "in", "out", "in-out", "back", "hold"];

    private readonly MemoryStream _data = new();
    private readonly BinaryWriter _writer;
    private readonly string[] _parts;
    private readonly string _file;
    /// <summary>
    /// The raw text stays beside the parsed document because Fault searches it for the line of a
    /// word.
    /// </summary>
    private readonly string _text;

    private FigureWriter(Drawing drawing, string clipsFile)
    {
        _writer = new BinaryWriter(_data);
        _parts = [.. drawing.Layers.Select(layer => layer.Name)];
        _file = clipsFile;
        // A figure without a clips file is valid: "{}" has neither points nor clips, so two counts
        // of 0 follow its parts.
        _text = File.Exists(clipsFile) ? File.ReadAllText(clipsFile) : "{}";
    }

    /// <param name="sprites">The number of each part's sprite in the atlas.</param>
    public static byte[] Write(Drawing drawing, int[] sprites, string svgFile)
    {
        using var figure = new FigureWriter(drawing, Path.ChangeExtension(svgFile, ".clips.json"));
        figure.WriteParts(drawing, sprites, svgFile);
        try
        {
            using var clips = JsonDocument.Parse(figure._text);
            figure.WriteAll(Members(clips.RootElement, "points"), figure.WritePoint);
            figure.WriteAll(Members(clips.RootElement, "clips"), figure.WriteClip);
        }
        catch (JsonException slip)
        {
            throw new AssetException(figure._file, slip);
        }
        catch (Exception slip)
            when (slip is InvalidOperationException or KeyNotFoundException or IndexOutOfRangeException or OverflowException)
        {
            throw new AssetException(figure._file, 1, $"this isn't the form of a clip: {slip.Message}", slip);
        }

        return figure._data.ToArray();
    }

    /// <summary>
    /// This closes _data too, since the writer was made without leaving its stream open.
    /// </summary>
    public void Dispose() => _writer.Dispose();

    private void WriteParts(Drawing drawing, int[] sprites, string svgFile)
    {
        // Clips and children refer to parts by name, and a search stops at the first match, so a
        // second part of that name could never be reached.
        if (_parts.Distinct().Count() < _parts.Length)
        {
            throw new AssetException(svgFile, 1, "two parts of the figure have the same id");
        }

        _writer.Write((short)drawing.Width);
        _writer.Write((short)drawing.Height);
        _writer.Write((byte)_parts.Length);
        for (int i = 0; i < _parts.Length; i++)
        {
            var part = drawing.Layers[i];
            // Here -1 means both "has no parent" and "parent not found"; the next check tells them
            // apart. A parent may come after its child in the list.
            int parent = part.Parent == null ? -1 : Array.IndexOf(_parts, part.Parent);
            if (part.Parent != null && parent < 0)
            {
                // The SVG is read again only for this fault, to find the line of the attribute.
                int line = AssetException.LineOf(File.ReadAllText(svgFile), $"data-parent=\"{part.Parent}\"");
                throw new AssetException(svgFile, line, $"there is no part '{part.Parent}'");
            }

            _writer.Write(part.Name);
            _writer.Write((short)parent);
            _writer.Write(part.Pivot.X);
            _writer.Write(part.Pivot.Y);
            _writer.Write(part.Hidden);
            // The sprites run parallel to the layers, so there must be one for each layer, even
            // for an empty one.
            _writer.Write((short)sprites[i]);
        }
    }

    /// <summary>
    /// Calls nest: a clip writes its parts through this, and each part its channels, so each level
    /// has its own count in front.
    /// </summary>
    private void WriteAll(JsonProperty[] members, Action<JsonProperty> write)
    {
        _writer.Write((byte)members.Length);
        foreach (var member in members)
        {
            write(member);
        }
    }

    private void WritePoint(JsonProperty point)
    {
        _writer.Write(point.Name);
        // A point is an array of part, x and y, as in ["hand", 4, 7.5].
        _writer.Write((short)PartNamed(point.Value[0].GetString()!));
        _writer.Write(point.Value[1].GetSingle());
        _writer.Write(point.Value[2].GetSingle());
    }

    private void WriteClip(JsonProperty clip)
    {
        _writer.Write(clip.Name);
        _writer.Write(clip.Value.GetProperty("length").GetSingle());
        // A clip without "loop" plays as false, whereas "length" above is required.
        _writer.Write(clip.Value.TryGetProperty("loop", out var loop) && loop.GetBoolean());
        WriteAll(Members(clip.Value, "parts"), part =>
        {
            _writer.Write((short)PartNamed(part.Name));
            WriteAll([.. part.Value.EnumerateObject()], WriteChannel);
        });
        WriteAll(Members(clip.Value, "swap"), WriteSwap);
        // Events may stand in any order in the file and are sorted by time here; those at the same
        // time keep the file's order.
        WriteAll([.. Members(clip.Value, "events").OrderBy(happening => happening.Value[0].GetSingle())], WriteEvent);
    }

    private void WriteEvent(JsonProperty happening)
    {
        _writer.Write(happening.Name);
        _writer.Write(happening.Value[0].GetSingle());
        // The second number of an event is optional and counts as 0.
        _writer.Write(happening.Value.GetArrayLength() > 1 ? happening.Value[1].GetSingle() : 0f);
    }

    private void WriteChannel(JsonProperty channel)
    {
        _writer.Write(OneOf(Properties, channel.Name, "property"));
        // Checked, so that 256 keys or more raise an OverflowException, which Write reports,
        // instead of wrapping to a small count.
        _writer.Write(checked((byte)channel.Value.GetArrayLength()));
        // Starting from 0 also rejects a negative first time. Equal times pass, so a value can
        // jump.
        float before = 0;
        foreach (var key in channel.Value.EnumerateArray())
        {
            // A key is a time, one or two values and perhaps an easing: [0.5, 10, "out"] gives the
            // numbers 0.5 and 10, the value (10, 0) and easing 2.
            float[] numbers =
                [.. key.EnumerateArray().Where(value => value.ValueKind == JsonValueKind.Number).Select(value => value.GetSingle())];
            string easing = key.EnumerateArray().Last() is { ValueKind: JsonValueKind.String } last ? last.GetString()! : "in-out";
            if (numbers[0] < before)
            {
                throw Fault(channel.Name, $"the keys of '{channel.Name}' go back in time at {numbers[0]}");
            }

            before = numbers[0];
            var value = new Vector2(numbers[1], numbers.ElementAtOrDefault(2));
            _writer.Write(before);
            _writer.Write(value.X);
            _writer.Write(value.Y);
            _writer.Write(OneOf(Easings, easing, "easing"));
        }
    }

    private void WriteSwap(JsonProperty swap)
    {
        // A swap chooses among the parts that share its name as a prefix: "eye" finds "eye-open"
        // and "eye-shut", in the order of the parts.
        int[] choices = [.. Enumerable.Range(0, _parts.Length).Where(i => _parts[i].StartsWith(swap.Name + "-", StringComparison.Ordinal))];
        if (choices.Length == 0)
        {
            throw Fault(swap.Name, $"no part's name begins with '{swap.Name}-'");
        }

        _writer.Write(swap.Name);
        _writer.Write((byte)choices.Length);
        foreach (int choice in choices)
        {
            _writer.Write((short)choice);
        }

        _writer.Write((byte)swap.Value.GetArrayLength());
        foreach (var key in swap.Value.EnumerateArray())
        {
            _writer.Write(key[0].GetSingle());
            _writer.Write((short)Array.IndexOf(_parts, $"{swap.Name}-{key[1].GetString()}"));
        }
    }

    /// <summary>
    /// An absent list counts as empty, so "points", "clips", "parts", "swap" and "events" can be
    /// left out.
    /// </summary>
    private static JsonProperty[] Members(JsonElement parent, string name) =>
        parent.TryGetProperty(name, out var list) ? [.. list.EnumerateObject()] : [];

    private int PartNamed(string name) =>
        Array.IndexOf(_parts, name) is >= 0 and var index ? index : throw Fault(name, $"there is no part '{name}'");

    /// <summary>
    /// The position in the list is the byte written, so "scale" becomes 2. Reordering a list
    /// changes the meaning of the output.
    /// </summary>
    private byte OneOf(string[] known, string name, string what) =>
        Array.IndexOf(known, name) is >= 0 and var index
            ? (byte)index
            : throw Fault(name, $"there is no {what} '{name}'; there are {string.Join(", ", known)}");

    private AssetException Fault(string word, string problem) => new(_file, AssetException.LineOf(_text, $"\"{word}\""), problem);
}
