using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Hosting;
using HoardQuest.Gallery.Foundation;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents.Leaderboard;
using HoardQuest.Protocol.App;

namespace HoardQuest.Gallery.App;

/// <summary>How the player does among all others.</summary>
public sealed class HallOfFame : WindowScene
{
    private static readonly string[] Names = ["Noor", "Bandage", "Rufus", "Sunny", "Odette", "Maximilian", "Ян", "Santi", "Mo", "You"];

    protected override void Open(GameSystems systems)
    {
        systems.Container.Bind<ProjectBuildSettings>().FromInstance(new ProjectBuildSettings(systems.Preferences, new BuildFile()) { IsForDevelopers = true });
        systems.Container.Bind<ILeaderboardModel>().FromInstance(new LeaderboardModel
        {
            Characters =
            [
                .. Names.Select(static (name, place) => new TournamentCharacter
                {
                    Name = name,
                    Icon = new PictureId($"avatar/{place}"),
                    PointOfRaiting = 1_284_500 / (place + 1),
                    IsPlayer = name == "You",
                    Lists = new HashSet<TournamentState> { TournamentState.Global },
                }),
            ],
        });
        Windows.Show(new TournamentWindow());
    }
}
