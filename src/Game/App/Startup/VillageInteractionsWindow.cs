using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.App.Startup;

/// <summary>Tells what others have done to the player's village while he was away.</summary>
public sealed class VillageInteractionsWindow() : PanelWindow<VillageInteractionsWindow>(Texts.NewsTitle), IWindowAnalytics
{
    public const string ID = nameof(VillageInteractionsWindow);

    private const int RowsInSight = 5;
    private const float Spacing = 14;

    /// <param name="args">The <see cref="Opponent"/>s who were there; none is good news.</param>
    public override void SetArgs(object?[] args)
    {
        var opponents = args.FirstOrDefault() as IReadOnlyList<Opponent> ?? [];
        if (opponents.Count == 0)
        {
            Content.Children = [new Picture(Pictures.OverlayAsleep), Message(Texts.NewsEmptyText)];
            return;
        }

        Column rows = new() { Spacing = Spacing, Children = [.. opponents.Select(static opponent => new InteractionView(opponent))] };
        Content.Children = opponents.Count <= RowsInSight
            ? [rows]
            : [new ScrollList(rows) { Width = InteractionView.RowWidth, Height = (RowsInSight + 0.4f) * (InteractionView.RowHeight + Spacing) }];
    }
}
