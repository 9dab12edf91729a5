using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Says that a duel didn't take place.</summary>
public sealed class DuelMissedWindow : DialogWindow<DuelMissedWindow>
{
    public DuelMissedWindow()
        : base(Pictures.DuelToken1, Texts.DuelHintTitle, Texts.DuelMissedText, Pictures.WindowCushion, Pictures.WindowLetter) =>
        AddButton(Texts.CommonOk, () => Close());

    // The window asks nothing, so a click beside it closes it too.
    protected override void OnBlendClick() => Close();
}
