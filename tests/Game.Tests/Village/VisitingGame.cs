using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Injection;
using HoardQuest.Game.App;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tests.Slot;
using HoardQuest.Game.Village;
using HoardQuest.Game.Village.Attack;
using HoardQuest.Protocol.Slot;

namespace HoardQuest.Game.Tests.Village;

/// <summary>A player whom the reels have just sent to another village.</summary>
internal sealed class VisitingGame(HeadlessGame game)
{
    public HeadlessGame Game => game;

    public Container Container => game.Stage.Scene!.Container;

    public long Coins => Container.Resolve<IPlayerModel>().MoneyAmount.CurrentValue;

    public VillageView Village => game.Stage.Find<VillageContainer>()!.Village!;

    public VillageUIView Controls => game.Stage.Find<VillageUIView>()!;

    public EnemyVillage Enemy => Container.Resolve<EnemyVillageContainer>().EnemyVillage!;

    public static Task Play(Action<VisitingGame> play) => PlayedGame.Play(game =>
    {
        game.Until(() => game.Stage.Find<VillageContainer>()?.Village is not null, what: "the player's village stands");
        play(new VisitingGame(game));
    });

    public void Grant(SlotType kind, int bet = 1)
    {
        var rest = Container.Resolve<IRESTService>();
        game.Await(rest.Post<SlotMachineTurnDebugRequest, SlotMachineTurnResponse>(new SlotMachineTurnDebugRequest { slotType = kind, multiplier = bet }));
    }

    public void SetOut(VillageType type) => game.Await(Container.Create<VisitJourney>().SetOut(type));
}
