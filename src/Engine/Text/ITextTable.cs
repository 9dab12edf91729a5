namespace HoardQuest.Engine.Text;

/// <summary>The game's texts in the player's language.</summary>
public interface ITextTable
{
    /// <summary>Another language was chosen.</summary>
    event Action Changed;

    /// <summary>What stands between the thousands of a number.</summary>
    char DigitGroupSign => ',';

    /// <summary>What stands before the fraction of a number.</summary>
    char DecimalSign => '.';

    string Get(string key);
}
