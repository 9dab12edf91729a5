using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>Asks whether the player is old enough to play alone or has a grown-up there. If not, the game ends.</summary>
public sealed class ZAgePopup : DialogWindow<ZAgePopup>
{
    /// <summary>The preference that is there once the question was answered.</summary>
    public const string AgeKey = "Age";

    [Inject] private readonly Preferences _preferences = null!;
    [Inject] private readonly IQuit _quit = null!;

    public ZAgePopup()
        : base(Pictures.OverlayQuestion, Texts.AgeTitle, Texts.AgeText)
    {
        AddButton(Texts.AgeYes, Confirm);
        AddButton(Texts.AgeNo, () => _quit.Quit());
    }

    private void Confirm()
    {
        _preferences.SetInt(AgeKey, 0);
        _preferences.Save();
        Close();
    }
}
