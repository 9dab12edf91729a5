using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Foundation.Windows;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Leaderboard;

/// <summary>The hall of fame: the best players among friends, in the country and in the world, and the player's own place.</summary>
public sealed class TournamentWindow : PanelWindow<TournamentWindow>
{
    private const float PanelHeight = 1500;
    private const float TabWidth = 264;
    private const float TabHeight = 104;
    private const float ListTop = 122 + TabHeight + 32;
    private const float ListHeight = PanelHeight - TabHeight - 238;
    private const float OwnRowHeight = 166;

    /// <summary>How many places are in sight before the player scrolls.</summary>
    private const int RowsInSight = 8;

    /// <summary>How many places the list of friends has while the player is alone in it.</summary>
    private const int PlacesForFriends = 6;

    /// <summary>Players further down are shown only if the server names their place.</summary>
    private const int CountedPlaces = 29;

    private static readonly ButtonStyle TabStyle = new ButtonStyle(Pictures.UiTab, Pictures.UiTabActive, Pictures.UiTabActive)
    {
        Font = Fonts.SmallButton, Sinks = 4, FaceIsHigher = 0,
    }.Heard();

    private static readonly FontStyle Lonely = Fonts.Body with { Size = 40, Color = new Color(0xFF, 0xE9, 0xD0) };

    private readonly Row _tabs = new() { Place = (66, 122, 828, TabHeight), Spacing = 14 };
    private readonly Column _rows = new() { Spacing = 10 };
    private readonly Node _own = new() { Place = (66, ListTop + ListHeight - 126, 828, 126) };
    private readonly ScrollList _list;
    private readonly TournamentState? _first;
    [Inject] private readonly ILeaderboardModel _model = null!;
    [Inject] private readonly ProjectBuildSettings _buildSettings = null!;

    /// <param name="first">The list to show; null for the one that was looked at last.</param>
    public TournamentWindow(TournamentState? first = null)
        : base(PanelHeight, Texts.LeaderboardTitle, heading: Pictures.WindowSign, panel: Pictures.WindowBoard)
    {
        _first = first;
        _list = new ScrollList(_rows) { Place = (66, ListTop, 828, ListHeight) };
        Panel.Children = [_tabs, new Picture(Pictures.EventLedge) { Place = (54, 116 + TabHeight, 852, 30) }, _list, _own];
    }

    protected override void Created()
    {
        base.Created();
        if (_buildSettings.EnabledFacebookFriends)
        {
            AddTab(TournamentState.Friends, Texts.LeaderboardFriendsLabel);
        }

        AddTab(TournamentState.Country, Texts.LeaderboardCountryLabel);
        AddTab(TournamentState.Global, Texts.LeaderboardWorldLabel);
        Show(_first ?? _model.State);
    }

    private void AddTab(TournamentState list, TextKey caption) => _tabs.Add(new Button(TabStyle, caption)
    {
        Width = TabWidth, Height = TabHeight, Tag = list.ToString(), Pressed = () => Show(list),
    });

    private void Show(TournamentState list)
    {
        _model.State = list;
        foreach (var tab in _tabs.Children.OfType<Button>())
        {
            tab.Interactable = tab.Tag != list.ToString();
        }

        TournamentItemView[] rows =
        [
            .. _model.Characters.Where(character => character.Lists.Contains(list))
                .Select((character, index) =>
                    (character, Place: index < CountedPlaces ? index : character.CustomPositions?.GetValueOrDefault(list, index)))
                .Where(static row => row.Place is not null)
                .Select(static row => new TournamentItemView(row.character, row.Place!.Value)),
        ];
        bool isAlone = list == TournamentState.Friends && rows.All(static row => row.Character.IsPlayer);
        Node[] places = isAlone
            ? [.. rows, .. Enumerable.Range(rows.Length, PlacesForFriends - rows.Length).Select(TournamentItemView.Vacant)]
            : rows;
        var pillars = places.Take(TournamentItemView.Pillars).Index()
            .OrderBy(static place => place.Index switch { 0 => 1, 1 => 0, _ => 2 });
        _rows.DestroyChildren();
        _rows.Children =
        [
            new Row { Across = 1, Children = [.. pillars.Select(static place => place.Item)] },
            .. places.Skip(TournamentItemView.Pillars),
        ];
        if (isAlone)
        {
            _rows.Add(new Label(Texts.LeaderboardFriendsText) { Font = Lonely, Wraps = true, Width = 828, Height = 220 });
        }

        // If the player's own row is out of sight at first, a copy of it stands below the list.
        var own = rows.Skip(RowsInSight).FirstOrDefault(static row => row.Character.IsPlayer);
        _own.DestroyChildren();
        if (own is not null)
        {
            _own.Add(new TournamentItemView(own.Character, own.Rank));
        }

        _list.Place = (66, ListTop, 828, ListHeight - (own is null ? 0 : OwnRowHeight));
        _list.Offset = 0;
    }
}
