using System.Text.RegularExpressions;

namespace HoardQuest.Protocol.Accounts;

/// <summary>What a guest may call himself.</summary>
public static partial class GuestName
{
    /// <summary>How many letters others have room for.</summary>
    public const int Longest = 16;

    public static bool IsAllowed(string name) => name.Length <= Longest && Letters().IsMatch(name);

    [GeneratedRegex(@"\A[a-zA-ZА-Яа-я0-9]+\z")]
    private static partial Regex Letters();
}
