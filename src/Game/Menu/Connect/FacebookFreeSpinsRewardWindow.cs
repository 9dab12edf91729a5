using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Connect;

/// <summary>Tells that an invited friend has begun to play. The server has already paid for that.</summary>
public sealed class FacebookFreeSpinsRewardWindow(string friend) : RewardLetter<FacebookFreeSpinsRewardWindow>(
    Texts.AccountJoinedTitle,
    [new Picture(Pictures.PoseFriendsWelcome) { Place = (125, 166, 709, 340) }],
    new Label(Texts.AccountJoinedText, friend),
    Texts.CommonOk,
    Pictures.WindowRibbon)
{
    protected override (long Coins, long Energy) FindReward(InitialSettings settings) =>
        (settings.facebookInviteCoins, settings.facebookInviteEnergy);

    protected override void Press() => Close();

    protected override void OnBlendClick() => Close();
}
