/*
 * Sends Facebook invitations from a letter that shows the coins and energy the settings name for
 * them. Press starts Invite, which waits for SendInvites of the Facebook controller. The window
 * doesn't close itself afterwards, so the player can press again for the next invitations.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Accounts;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>Lets the player invite friends, as often as they like, and says what each one brings.</summary>
public sealed class FacebookFreeSpinsInviteWindow() : RewardLetter<FacebookFreeSpinsInviteWindow>(
    Texts.AccountInviteTitle,
    [
        new Picture(Pictures.PoseCubAmazed) { Place = (106, 132, 352, 385) },
        new Picture(Pictures.AccountLetters) { Place = (420, 130, 470, 300) },
    ],
    new Label(Texts.AccountInviteText),
    Texts.AccountInviteButton)
{
    [Inject] private readonly IFacebookController _facebook = null!;

    protected override (long Coins, long Energy) FindReward(InitialSettings settings) =>
        (settings.facebookInviteCoins, settings.facebookInviteEnergy);

    protected override void Press() => Invite().Forget();

    private async Task Invite()
    {
        // Keeps a second press out while invitations are being sent. The finally block frees the
        // button even if SendInvites throws.
        MainButton.Interactable = false;
        try
        {
            await _facebook.SendInvites();
        }
        finally
        {
            MainButton.Interactable = true;
        }
    }
}
