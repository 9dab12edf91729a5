using System.Globalization;
using Microsoft.Xna.Framework;

namespace HoardQuest.Engine.Text;

/// <summary>A parameter whose own tags count when it is put into a text. All others are taken literally.</summary>
public readonly record struct Markup(string Text);

/// <summary>One letter of a text, with what the tags round it say.</summary>
internal readonly record struct Letter(char Char, Color? Color, string? Link);

/// <summary>Reads the tags that the game's texts may carry: color, link and b.</summary>
internal static class MarkupReader
{
    // Stands for a "<" that is no tag, such as one in a player's name.
    private const char Literal = '\uE000';

    public static string Escape(string text) => text.Replace('<', Literal);

    public static void Read(ReadOnlySpan<char> text, List<Letter> letters)
    {
        Color? color = null;
        string? link = null;
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] == '<' && text[i..].IndexOf('>') is > 0 and var length && Apply(text.Slice(i + 1, length - 1), ref color, ref link))
            {
                i += length;
            }
            else if (text[i] != '\r')
            {
                letters.Add(new Letter(text[i] == Literal ? '<' : text[i], color, link));
            }
        }
    }

    private static bool Apply(ReadOnlySpan<char> tag, ref Color? color, ref string? link)
    {
        if (tag is "b" or "/b")
        {
            return true;
        }

        if (tag is "/color")
        {
            color = null;
        }
        else if (tag is "/link")
        {
            link = null;
        }
        else if (tag.StartsWith("color=#") && int.TryParse(tag[7..], NumberStyles.HexNumber, null, out int rgb))
        {
            color = new Color(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255);
        }
        else if (tag.StartsWith("link="))
        {
            link = tag[5..].Trim('"').ToString();
        }
        else
        {
            return false;
        }

        return true;
    }
}
