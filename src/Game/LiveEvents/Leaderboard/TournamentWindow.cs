/*
 * Shows the ranking as tabs above a scrolling list. Created adds the tabs and calls Show, which
 * each tab also calls when pressed. Show filters the model's characters, works out their places
 * and rebuilds the rows from scratch. It reads the model only at that moment, so the ranking must
 * be up to date before the window opens. The chosen list is kept in the model, which outlives the
 * window.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.LiveEvents.Leaderboard;

/// <summary>The hall of fame: the best players among friends, in the country and in the world.</summary>
public sealed class TournamentWindow : PanelWindow<TournamentWindow>
{
    private const float PanelHeight = 1500;
    private const float TabWidth = 264;
    private const float TabHeight = 104;
    private const float ListTop = 122 + TabHeight + 32;
    /// <summary>
    /// The list runs from 258 to 258 + 1158 = 1416, which leaves 84 below it on the panel.
    /// </summary>
    private const float ListHeight = PanelHeight - TabHeight - 238;

    /// <summary>Players further down are shown only if the server names their place.</summary>
    private const int CountedPlaces = 29;

    private static readonly ButtonStyle TabStyle = new ButtonStyle(Pictures.UiTab, Pictures.UiTabActive, Pictures.UiTabActive)
    {
        Font = Fonts.SmallButton, Sinks = 4, FaceIsHigher = 0,
    }.Heard();

    /// <summary>
    /// Holds only the tabs that were added; the one for friends depends on the build settings.
    /// </summary>
    private readonly Dictionary<TournamentState, Button> _tabs = [];
    private readonly Row _tabRow = new() { Place = (66, 122, 828, TabHeight), Spacing = 14 };
    private readonly Column _rows = new() { Spacing = 10 };
    private readonly ScrollList _list;
    private readonly TournamentState? _first;
    [Inject] private readonly ITournamentModel _model = null!;
    [Inject] private readonly ProjectBuildSettings _buildSettings = null!;
    [Inject] private readonly Log _log = null!;

    /// <param name="first">The list to show; null for the one that was looked at last.</param>
    public TournamentWindow(TournamentState? first = null)
        : base(PanelHeight, Texts.LeaderboardTitle, heading: Pictures.WindowSign, panel: Pictures.WindowBoard)
    {
        _first = first;
        _list = new ScrollList(_rows) { Place = (66, ListTop, 828, ListHeight) };
        Panel.Children = [_tabRow, new Picture(Pictures.EventLedge) { Place = (54, 116 + TabHeight, 852, 30) }, _list];
    }

    protected override (float Scale, float Seconds) Exit => default;

    protected override void Created()
    {
        base.Created();
        if (_buildSettings.EnabledFacebookFriends)
        {
            AddTab(TournamentState.Friends, Texts.LeaderboardFriendsLabel);
        }

        AddTab(TournamentState.Country, Texts.LeaderboardCountryLabel);
        AddTab(TournamentState.Global, Texts.LeaderboardWorldLabel);
        // Comes after the tabs are added, because Show also marks which of them is open.
        Show(_first ?? _model.State);
        // Only the two settled states are logged, not the changes between them.
        ActivatableStateChangedEvent += (_, state) =>
        {
            if (state is ActivatableState.Active or ActivatableState.Inactive)
            {
                _log.Info(state == ActivatableState.Active ? "TournamentState is Activate" : "TournamentWindow is Deactivate");
            }
        };
    }

    private static bool IsIn(ITournamentCharacter character, TournamentState list) => list switch
    {
        TournamentState.Friends => character.IsFriend,
        TournamentState.Country => character.IsInOneCountry,
        _ => character.IsGlobal,
    };

    private void AddTab(TournamentState list, TextKey caption) =>
        _tabs[list] = _tabRow.Add(new Button(TabStyle, caption) { Width = TabWidth, Height = TabHeight, Pressed = () => Show(list) });

    private void Show(TournamentState list)
    {
        // Remembered for the next window that is opened without a list of its own.
        _model.State = list;
        foreach (var (shown, tab) in _tabs)
        {
            // The open tab can't be pressed, so its list isn't built again.
            tab.Interactable = shown != list;
        }

        // The index is counted after the filter, so the best friend has place 0 among friends
        // whatever the place in the world. Indexes 0 to 28 serve as places. From 29 on a player
        // needs a custom position, looked up under the list's name in lower case, such as
        // "country"; if that key is missing, the index is used.
        TournamentItemView[] rows =
        [
            .. _model.Characters.Where(character => IsIn(character, list))
                .Select(static (character, index) => (character, index))
                .Where(static row => row.index < CountedPlaces || row.character.HasCustomPosition)
                .Select(row => new TournamentItemView(
                    row.character,
                    row.index < CountedPlaces
                        ? row.index
                        : row.character.CustomPositions.GetValueOrDefault(list.ToString().ToLowerInvariant(), row.index))),
        ];
        // The old rows must go before the new ones take their place.
        _rows.DestroyChildren();
        // The pillars stand in the order 1, 0, 2. Take with a range copes with short lists: a
        // single player just stands alone, and the rows below stay empty.
        _rows.Children =
        [
            // The winner stands in the middle.
            new Row { Across = 1, Children = [.. rows.Take(1..2), .. rows.Take(..1), .. rows.Take(2..TournamentItemView.Pillars)] },
            .. rows.Skip(TournamentItemView.Pillars),
        ];
        // Another list starts at its top, not where the last one was scrolled to.
        _list.Offset = 0;
    }
}
