using HoardQuest.Engine.Hosting;
using HoardQuest.Game;
using HoardQuest.Game.App;
using HoardQuest.Game.Duel.Arena;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.Duel;

namespace HoardQuest.Gallery.Duel;

/// <summary>The duel's screen with two players whose castles have seen better days.</summary>
public abstract class DuelArenaScene : Exhibit
{
    protected virtual int Skin => 0;

    protected virtual DuelPlayer Self => new() { playerName = "Marina", avatarUrl = "0", hp = 85, coins = 1_284_500, townHallCost = 2_400_000 };

    protected virtual DuelPlayer Rival => new() { playerName = "Mirabel", avatarUrl = "5", hp = 85 };

    protected DuelScreen Screen { get; private set; } = null!;

    public override void Build(GameSystems systems)
    {
        var container = systems.Container;
        GameInstaller.InstallLook(systems, Path.Combine(AppContext.BaseDirectory, "content"));
        container.Resolve<ILocaleService>().SetLanguage(systems.Preferences.GetString("language") == "ru-ru" ? Language.Russian : Language.English);
        GameInstaller.InstallServices(container, ServerSettings.At("http://127.0.0.1:9"));
        Screen = systems.Stage.Permanent.Add(new DuelScreen(new Random(3)));
        Screen.Arena.SetSkin(Skin);
        Screen.Show(Self, Rival);
        Screen.ShowRepair(240_000, 15);
        Screen.ShowTokens(7);
        Screen.ShowSeconds(7);
        Act().Forget();
    }

    protected virtual async Task Act()
    {
        Screen.ShowTurn(Texts.DuelTurnYour);
        await Screen.ShowDiceButton();
    }

    /// <summary>The player throws this, and it hits the rival's castle.</summary>
    protected async Task Throw(DiceResult result, int hp)
    {
        Screen.ShowTurn(Texts.DuelTurnYour);
        await Screen.Arena.Player1.Attack(result, Screen.Arena.Player2);
        Screen.Arena.Player2.TakeHit(result, hp);
        Screen.Player2.HpBar.ChangeHP(hp);
    }
}

public sealed class DuelNoon : DuelArenaScene;

public sealed class DuelCatapultAttack : DuelArenaScene
{
    public override double At => 2;

    protected override Task Act() => Throw(DiceResult.Catapults, 35);
}

public sealed class DuelRiderAttack : DuelArenaScene
{
    public override double At => 1.45;

    protected override Task Act() => Throw(DiceResult.Rider, 50);
}

public sealed class DuelWarriorAttack : DuelArenaScene
{
    public override double At => 1.6;

    protected override Task Act() => Throw(DiceResult.Warrior, 65);
}
