using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Village.Visits;

/// <summary>A window with a row for each of several players, or a sentence if there are none.</summary>
public abstract class VisitListWindow<T> : PanelWindow<T>
{
    protected const float RowWidth = 828;
    protected const float RowHeight = 192;

    private const float Highest = 1180;
    private const float EmptyHeight = 776;
    private const float HelpHeight = 176;
    private const float ListTop = 120;
    private const float Margins = 200;
    private const float RowGap = 14;

    private readonly Column _rows = new() { Spacing = RowGap };
    private readonly ScrollList _list;
    private readonly Node _empty;

    /// <param name="title">What the list is about.</param>
    /// <param name="empty">Why there is nobody in it.</param>
    /// <param name="landscape">Stands behind the scene.</param>
    /// <param name="scene">What is shown in place of rows.</param>
    protected VisitListWindow(TextKey title, TextKey empty, PictureId landscape, FigureId scene)
        : base(Highest, title)
    {
        var view = FramedView.OfScene(landscape, scene);
        view.Place = (0, 64, ContentWidth, 308);
        _empty = new Node
        {
            Place = (80, 130, ContentWidth, 800),
            Children =
            [
                view,
                new Label(empty) { Font = Fonts.Body, FontSize = 42, Wraps = true, Place = (20, 396, ContentWidth - 40, 180) },
            ],
        };
        Panel.Children = [_list = new ScrollList(_rows), _empty];
    }

    protected override bool IsOpenAtOnce => true;

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, 0.3f, Ease.QuadOut);

    protected override (float Scale, float Seconds) Exit => (0, 0.3f);

    /// <summary>What the player can do about an empty list.</summary>
    protected Button? Help
    {
        get;
        init
        {
            field = value;
            value!.Place = (170, 612, ContentWidth - 340, 136);
            _empty.Add(value);
        }
    }

    protected void Show(IReadOnlyCollection<Node> rows)
    {
        _empty.Enabled = rows.Count == 0;
        _rows.Children = [.. rows];
        Panel.Height = rows.Count == 0
            ? EmptyHeight + (Help is null ? 0 : HelpHeight)
            : Math.Min((rows.Count * (RowHeight + RowGap)) - RowGap + Margins, Highest);
        _list.Place = (66, ListTop, RowWidth, Panel.Height - Margins);
    }

    /// <summary>A row with a face on its left and whatever else belongs on it.</summary>
    protected static Node Row(Picture face, params Node[] content)
    {
        (face.Place, face.IsRound) = ((16, 21, 150, 150), true);
        return new Node
        {
            Width = RowWidth,
            Height = RowHeight,
            Children = [new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch }, face, .. content],
        };
    }
}
