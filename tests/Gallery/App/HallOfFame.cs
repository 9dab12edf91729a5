/*
 * Shows the tournament window over ten fixed players. Open binds the build settings and a finished
 * leaderboard model before it shows the window, so both are in the container by then.
 * HallOfFriends keeps all of that and changes only the state handed to the window.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Gallery.Foundation;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Protocol.App;

namespace HoardQuest.Gallery.App;

/// <summary>How the player does among all others.</summary>
public class HallOfFame : WindowScene
{
    private const string Self = "Marina";

    /// <summary>
    /// Each name must also be a key of the faces in Cast, because PictureOf looks it up there and
    /// throws for an unknown one. The rows run from the highest rating down, and the one named Self
    /// alone becomes the player and a friend.
    /// </summary>
    private static readonly (string Name, long Rating)[] Players =
    [
        ("Noor", 12_846), ("Tobias", 11_930), ("Wilhelmina", 9_377), ("Kaito", 9_214), ("Odette", 7_058),
        ("Maximilian", 6_492), ("Ян", 6_485), ("Lorenzo", 4_903), ("Ada", 3_761), (Self, 2_238),
    ];

    protected virtual TournamentState? First => null;

    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<ProjectBuildSettings>().FromInstance(
            new ProjectBuildSettings(systems.Preferences, new BuildFile()) { IsForDevelopers = true });
        systems.Container.Bind<ITournamentModel>().FromInstance(new LeaderboardModel
        {
            Characters =
            [
                .. Players.Select(static player => new TournamentCharacter
                {
                    Name = player.Name,
                    Icon = Cast.PictureOf(player.Name),
                    PointOfRaiting = player.Rating,
                    IsPlayer = player.Name == Self,
                    IsGlobal = true,
                    IsFriend = player.Name == Self,
                }),
            ],
        });
        Windows.Show(new TournamentWindow(First));
    }
}

/// <summary>The list of somebody whose friends don't play yet.</summary>
public sealed class HallOfFriends : HallOfFame
{
    protected override TournamentState? First => TournamentState.Friends;
}
