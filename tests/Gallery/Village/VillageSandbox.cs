using HoardQuest.Engine.Hosting;
using HoardQuest.Protocol.Village;
using Sandbox = HoardQuest.Game.Village.Sandbox.VillageSandbox;

namespace HoardQuest.Gallery.Village;

/// <summary>The game's own scene for trying all villages.</summary>
public sealed class VillageSandbox : Exhibit
{
    private readonly Sandbox _sandbox = new();

    public override void Build(GameSystems systems)
    {
        VillageStage.Set(systems, new PaperServer(), new VillageParameters(), 0);
        systems.Stage.Permanent.DestroyChildren();
        systems.Stage.Permanent.Add(_sandbox);
    }

    public override void Play(HeadlessGame game)
    {
        _sandbox.Raise(5);
        Expect(5, HouseStatus.Ok);
        _sandbox.Damage();
        Expect(5, HouseStatus.Broken);
        _sandbox.Damage();
        Expect(4, HouseStatus.Ok);
        _sandbox.Raise(-9);
        Expect(0, HouseStatus.None);
        _sandbox.Damage();
        Expect(0, HouseStatus.None);
        for (int people = 0; people < 20; people++)
        {
            _sandbox.Show(_sandbox.People + 1);
            game.Run(0.1);
        }
    }

    private void Expect(int stage, HouseStatus status)
    {
        var house = _sandbox.Chosen;
        if ((house.Stage.CurrentValue, house.Status.CurrentValue) != (stage, status))
        {
            throw new InvalidOperationException(
                $"{house.Bonus} is at {house.Stage.CurrentValue} and {house.Status.CurrentValue}, not at {stage} and {status}.");
        }
    }
}
