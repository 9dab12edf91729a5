/*
 * Reads an SVG file and its canvas size, and splits it into layers that can be painted one by one.
 * If the text names no pivot, the whole file is one still layer. Otherwise LayerCutter goes over
 * the tree twice: Sort gives the drawn elements the numbers of their layers, then Cut builds an
 * SVG for each number with only that layer's elements. Faults in syntax or content leave as
 * AssetException.
 */
using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace HoardQuest.AssetBuilder.Art;

/// <summary>An SVG file, taken apart into layers: its groups with a pivot, and what lies between them.</summary>
/// <param name="Layers">From back to front; a single one for an ordinary picture.</param>
/// <param name="IsAlive">Whether the game can move its layers one by one.</param>
public sealed record Drawing(string Name, int Width, int Height, IReadOnlyList<Layer> Layers, bool IsAlive)
{
    private const string Pivot = "data-pivot";

    public static Drawing Read(string name, string file)
    {
        string text = File.ReadAllText(file);
        try
        {
            var root = XDocument.Parse(text, LoadOptions.PreserveWhitespace | LoadOptions.SetLineInfo).Root!;
            var (width, height) = (Length(root, "width"), Length(root, "height"));
            if (!text.Contains(Pivot, StringComparison.Ordinal))
            {
                return new Drawing(name, width, height, [new Layer(name, null, default, false, text) { IsStill = true }], false);
            }

            // The spread runs the lazy Cut to its end inside the try, so its FormatExceptions are
            // caught below.
            return new Drawing(name, width, height, [.. new LayerCutter(root).Cut()], true);
        }
        catch (XmlException slip)
        {
            throw new AssetException(file, slip.LineNumber, slip.Message, slip);
        }
        catch (FormatException slip)
        {
            throw new AssetException(file, 1, slip.Message, slip);
        }
    }

    /// <summary>
    /// Takes plain digits above zero: "120" passes, but "120px", "12.5", "0" and a missing
    /// attribute throw.
    /// </summary>
    private static int Length(XElement root, string name) =>
        int.TryParse(root.Attribute(name)?.Value, NumberStyles.None, CultureInfo.InvariantCulture, out int length) && length > 0
            ? length
            : throw new FormatException($"the picture needs a {name} in whole pixels");

    /// <summary>Sorts what is drawn into layers: each group with a pivot is one, and so is all that lies between two of them.</summary>
    private sealed class LayerCutter(XElement root)
    {
        /// <summary>
        /// Holds the elements at which Sort stopped, with their layer's index in _details; groups
        /// that Sort went into aren't here.
        /// </summary>
        private readonly Dictionary<XElement, int> _layerOf = [];
        /// <summary>
        /// One entry for each layer, from back to front: its group with a pivot, or null for a
        /// still layer.
        /// </summary>
        private readonly List<XElement?> _details = [];

        public IEnumerable<Layer> Cut()
        {
            Sort(root);
            int still = 0;
            for (int i = 0; i < _details.Count; i++)
            {
                if (_details[i] is not { } group)
                {
                    // The names run still, still-2, still-3.
                    yield return new Layer(still++ == 0 ? "still" : $"still-{still}", null, default, false, Only(i)) { IsStill = true };
                    continue;
                }

                string name = group.Attribute("id")?.Value ?? throw new FormatException("a group with a pivot needs an id");
                bool hidden = group.Attribute("display")?.Value == "none";
                // Removed after it was read and before Only copies the group, so that a hidden
                // layer still gets its picture.
                group.Attribute("display")?.Remove();
                yield return new Layer(
                    name, group.Attribute("data-parent")?.Value, PivotOf(group), hidden, group.HasElements ? Only(i) : null);
            }
        }

        private void Sort(XElement parent)
        {
            foreach (var child in parent.Elements())
            {
                // A group with a pivot is taken whole; pivots deeper inside it start no layers.
                if (child.Attribute(Pivot) != null)
                {
                    _layerOf[child] = _details.Count;
                    _details.Add(child);
                }
                else if (child.Descendants().Any(inner => inner.Attribute(Pivot) != null))
                {
                    Sort(child);
                }
                else if (child.Name.LocalName != "defs")
                {
                    // Neighbours without a pivot share a layer until a pivot group comes between:
                    // still, pivot, still, still get the layers 0, 1, 2, 2.
                    if (_details.Count == 0 || _details[^1] != null)
                    {
                        _details.Add(null);
                    }

                    _layerOf[child] = _details.Count - 1;
                }
            }
        }

        /// <summary>
        /// The root itself is never in _layerOf, so Copy doesn't return null for it.
        /// </summary>
        private string Only(int layer) => Copy(root, layer)!.ToString(SaveOptions.DisableFormatting);

        // Keeps the groups round a layer, because they may shift, clip or colour it.
        private XElement? Copy(XElement element, int layer)
        {
            if (_layerOf.TryGetValue(element, out int own))
            {
                return own == layer ? new XElement(element) : null;
            }

            if (element.Name.LocalName == "defs")
            {
                return new XElement(element);
            }

            return new XElement(element.Name, element.Attributes(), element.Elements().Select(child => Copy(child, layer)));
        }

        /// <summary>
        /// Carries the pivot out to the canvas, innermost ancestor first; the group's own transform
        /// isn't applied. In a group shifted right by 5, inside one that doubles sizes, 10, 20
        /// becomes 15, 20 and then 30, 40.
        /// </summary>
        private static Vector2 PivotOf(XElement group)
        {
            float[] numbers = SvgTransform.Numbers(group.Attribute(Pivot)!.Value);
            if (numbers.Length != 2)
            {
                throw new FormatException($"{Pivot} needs two numbers");
            }

            var pivot = new Vector2(numbers[0], numbers[1]);
            foreach (var around in group.Ancestors())
            {
                pivot = Vector2.Transform(pivot, SvgTransform.Parse(around.Attribute("transform")?.Value));
            }

            return pivot;
        }
    }
}
