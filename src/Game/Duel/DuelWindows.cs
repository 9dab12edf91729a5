using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Duel;

/// <summary>Says how to come by a duel token.</summary>
public sealed class DuelHintWindow : DialogWindow<DuelHintWindow>
{
    public DuelHintWindow()
        : base(Pictures.SymbolDuel, Texts.DuelHintTitle, Texts.DuelHintText) => AddButton(Texts.CommonOk, () => Close());
}

/// <summary>Asks for patience until the arena opens.</summary>
public sealed class DuelSoonWindow : DialogWindow<DuelSoonWindow>
{
    public DuelSoonWindow()
        : base(Pictures.SymbolDuel, Texts.DuelHintTitle, Texts.DuelSoonText) => AddButton(Texts.CommonOk, () => Close());
}
