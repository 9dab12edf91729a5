using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace HoardQuest.Protocol.Server;

/// <summary>Builds a path from an interpolated string, so that no parameter gets into it unescaped.</summary>
[InterpolatedStringHandler]
public readonly struct RequestPath(int literalLength, int formattedCount)
{
    private const int UsualParameterLength = 12;

    private readonly StringBuilder _path = new(literalLength + (formattedCount * UsualParameterLength));

    public void AppendLiteral(string text) => _path.Append(text);

    public void AppendFormatted(string? text) => _path.Append(Uri.EscapeDataString(text ?? ""));

    public void AppendFormatted(long number) => _path.Append(CultureInfo.InvariantCulture, $"{number}");

    public void AppendFormatted<TEnum>(TEnum value) where TEnum : struct, Enum => _path.Append(value);

    /// <summary>Writes a list separated by commas, which need no escaping.</summary>
    public void AppendFormatted(IEnumerable<int> numbers) => _path.AppendJoin(',', numbers);

    /// <inheritdoc cref="AppendFormatted(IEnumerable{int})"/>
    public void AppendFormatted(IEnumerable<string> texts) => _path.AppendJoin(',', texts.Select(Uri.EscapeDataString));

    public override string ToString() => _path.ToString();
}
