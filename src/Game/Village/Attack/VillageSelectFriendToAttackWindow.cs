/*
 * Lists friends in rows, each with a picture, a name, a rating and an attack button, and adds a
 * help button that sends invitations. The window attacks nobody itself: pressing a row's button
 * raises OnSelectedUserToAttack with that friend and then closes the window. Whoever opens it must
 * subscribe to learn the choice.
 */
using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Village.Visits;

namespace HoardQuest.Game.Village.Attack;

/// <summary>Lets the player choose a friend to attack.</summary>
public sealed class VillageSelectFriendToAttackWindow : VisitListWindow<VillageSelectFriendToAttackWindow>
{
    [Inject] private readonly IFacebookController _facebook = null!;

    /// <param name="title">What the player chooses a friend for.</param>
    /// <param name="empty">Why there is nobody to choose.</param>
    /// <param name="scene">What is shown if there is nobody.</param>
    /// <param name="friends">The friends to choose from.</param>
    public VillageSelectFriendToAttackWindow(TextKey title, TextKey empty, FigureId scene, IEnumerable<EnemyVillage.Opponent> friends)
        : base(title, empty, Pictures.ViewDay, scene)
    {
        Help = new Button(Buttons.Blue, Texts.AccountInviteButton) { Pressed = () => Invite().Forget() };
        Show([.. friends.Select(Describe)]);
    }

    public event Action<EnemyVillage.Opponent>? OnSelectedUserToAttack;

    /// <summary>
    /// The button's handler captures this row's friend, so the choice needs no index or lookup.
    /// </summary>
    private Node Describe(EnemyVillage.Opponent friend) => Row(
        new Picture(friend.Avatar),
        new Label(friend.Name) { Font = Fonts.Heading, Align = TextAlign.Left, Place = (190, 28, 350, 64) },
        new Picture(Pictures.IconTrophy) { Place = (190, 100, 60, 60) },
        new Label(friend.Rating.ToString(CultureInfo.InvariantCulture))
        {
            Font = Fonts.Sum, Align = TextAlign.Left, Place = (262, 98, 280, 64),
        },
        new Button(Buttons.Red.Small(), new Picture(Pictures.SymbolAttack) { Size = new(140, 140), Y = 4 })
        {
            Place = (580, 36, 220, 120), Pressed = () => Choose(friend),
        });

    /// <summary>
    /// The help button is locked while the invitations are under way, so a second press can't start
    /// them twice. The finally block unlocks it after a failure too, or the player couldn't try
    /// again.
    /// </summary>
    private async Task Invite()
    {
        Help!.Interactable = false;
        try
        {
            await _facebook.SendInvites();
        }
        finally
        {
            Help.Interactable = true;
        }
    }

    private void Choose(EnemyVillage.Opponent friend)
    {
        // Subscribers run before the window closes. Without subscribers it only closes.
        OnSelectedUserToAttack?.Invoke(friend);
        Close();
    }
}
