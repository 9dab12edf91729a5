/*
 * Shows windows about other players on top of the inherited attack scene. VisitWindow's Play
 * passes Window to the window manager, and each subclass only supplies the window with its
 * content. Friend and News make the sample people, while the empty cases give the same window
 * classes an empty list.
 */
using HoardQuest.Game;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Game.Village.Visits;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Gallery.Village;

/// <summary>A window about other players, over an attack.</summary>
public abstract class VisitWindow : EnemyVillageAttack
{
    public override IReadOnlyList<string> Languages => ["en-us", "ru-ru"];

    /// <summary>
    /// Read when Play runs, not at construction, so an override may resolve services from Systems,
    /// as VisitFriends does. Each read makes a new window.
    /// </summary>
    protected abstract IWindow Window { get; }

    protected override void Play() => Systems.Container.Resolve<IWindowManager>().Show(Window);
}

/// <summary>Friends to attack instead.</summary>
public sealed class VisitFriends : VisitWindow
{
    protected override IWindow Window => new VillageSelectFriendToAttackWindow(
        Texts.AttackFriendsTitle,
        Texts.AttackFriendsText,
        Figures.WaitingStone,
        [Friend("Tomasz", 1240), Friend("Wilhelmina", 310), Friend("Ada", 88)]);

    /// <summary>
    /// An instance method because it needs the sprite loader from the container; News gets by
    /// without one.
    /// </summary>
    private EnemyVillage.Opponent Friend(string name, long rating) =>
        new(Systems.Container.Resolve<ISpriteLoader>(), new OutputOpponent { Name = name, Avatar = Cast.FaceOf(name), Rating = rating });
}

/// <summary>No friend plays yet.</summary>
public sealed class VisitNoFriends : VisitWindow
{
    protected override IWindow Window => new VillageSelectFriendToAttackWindow(Texts.AttackFriendsTitle, Texts.AttackFriendsText, Figures.WaitingStone, []);
}

/// <summary>There is no friend to take revenge on.</summary>
public sealed class VisitNoRevenge : VisitWindow
{
    /// <summary>
    /// Uses the window of the friends' list; only the texts and the figure tell the player that
    /// this is about revenge.
    /// </summary>
    protected override IWindow Window => new VillageSelectFriendToAttackWindow(Texts.AttackRevenge, Texts.AttackRevengeText, Figures.WaitingGuard, []);
}

/// <summary>Nobody has been to the player's village.</summary>
public sealed class VisitNoNews : VisitWindow
{
    protected override IWindow Window => new VillageInteractionsWindow([]);
}

/// <summary>What others have done to the player's village.</summary>
public sealed class VisitNews : VisitWindow
{
    protected override IWindow Window => new VillageInteractionsWindow(
    [
        News("Mirabel", InteractionType.AttackSuccessful, TimeSpan.FromMinutes(12)),
        News("Tomasz", InteractionType.AttackFailed, TimeSpan.FromHours(3)),
        News("Wilhelmina", InteractionType.Raid, TimeSpan.FromHours(30)),
        News("Ada", InteractionType.AttackFailed, TimeSpan.FromDays(3)),
        News("Ada", InteractionType.Raid, TimeSpan.FromDays(3)),
    ]);

    /// <summary>
    /// The age is passed as elapsed milliseconds, not as a point in time: 12 minutes become
    /// 720,000.
    /// </summary>
    private static Opponent News(string name, InteractionType type, TimeSpan ago)
    {
        EnemyModel visitor = new();
        (visitor.Name.Value, visitor.Icon.Value) = (name, Cast.PictureOf(name));
        return new Opponent(visitor, type, (long)ago.TotalMilliseconds);
    }
}
