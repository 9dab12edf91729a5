/*
 * Lists past visitors, one row each, with face, story, age and a picture of what was done. The
 * rows are built once on creation and handed to the base window, which sizes the panel or shows
 * its empty sentence. Opening the window, not creating it, marks the news as read.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server.Sprites;
using R3;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Tells what others have done to the player's village.</summary>
public sealed class VillageInteractionsWindow(IReadOnlyList<Opponent> visitors)
    : VisitListWindow<VillageInteractionsWindow>(Texts.NewsTitle, Texts.NewsEmptyText, Pictures.ViewDusk, Figures.WaitingNeighbours)
{
    [Inject] private readonly ScriptableVillageSettings _settings = null!;
    [Inject] private readonly VisitorNews _news = null!;

    protected override void Created()
    {
        base.Created();
        // Must follow the base call's setup and runs even without visitors, since an empty
        // collection is what makes the base class switch to its sentence.
        Show([.. visitors.Select(Describe)]);
    }

    // It may have waited behind another window until now.
    protected override void Started() => _news.NoteRead();

    /// <summary>
    /// The name is read once, but the face follows the model, as its picture may arrive after the
    /// row is built. The subscription is tied to the window's lifetime, so it cannot outlast the
    /// row.
    /// </summary>
    private Node Describe(Opponent visitor)
    {
        Picture face = new(GuestProfileSettings.Unknown);
        visitor.Enemy.Icon.Subscribe(icon => face.Id = icon ?? GuestProfileSettings.Unknown).AddTo(Lifetime);
        return Row(
            face,
            new Label(visitor.Story, visitor.Enemy.Name.CurrentValue)
            {
                Font = Fonts.Body, FontSize = 31, Align = TextAlign.Left, Wraps = true, Place = (186, 20, 470, 110),
            },
            TimeSince(TimeSpan.FromMilliseconds(visitor.Timestamp)),
            new Picture(Pictures.WindowView)
            {
                Place = (660, 18, 152, 156),
                Children = [new Picture(_settings.InteractionTypePairs[visitor.Type]) { Width = 122, Height = 122 }],
            });
    }

    /// <summary>
    /// Picks the largest unit that has been reached and cuts off the rest: 90 minutes become 1
    /// hour, 47 hours become 1 day. Under a minute the count is 0, which takes the plural text.
    /// </summary>
    private static Label TimeSince(TimeSpan time)
    {
        var (one, several, count) =
            time.TotalHours < 1 ? (Texts.NewsMinuteLabel, Texts.NewsMinutesLabel, (int)time.TotalMinutes)
            : time.TotalDays < 1 ? (Texts.NewsHourLabel, Texts.NewsHoursLabel, (int)time.TotalHours)
            : (Texts.NewsDayLabel, Texts.NewsDaysLabel, (int)time.TotalDays);
        return new Label(count == 1 ? one : several, count)
        {
            Font = Fonts.Body, FontSize = 32, Align = TextAlign.Left, Color = Inks.Sum, Place = (186, 132, 480, 46),
        };
    }
}
