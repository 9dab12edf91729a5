using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Motion;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>A pet that sleeps, wakes, eats and is proud of a new level.</summary>
public sealed class PetAnimatorController(string id) : Figure(new FigureId($"pet/{id}"))
{
    private const string IsAwakened = "IsAwakened";
    private const string Sleeping = "sleep";
    private const string Idle = "idle";
    private const string Hoping = "hope";
    private const string Waking = "wake";
    private const string Eating = "eat";
    private const string Learning = "level-up";
    private const float AwakeForLevelUp = 1.5f;

    private readonly Random _random = new(id.Length);
    private FigureStates? _states;
    private Motion? _goToSleepRoutine;
    private Action<float>? _petReadyToEatCallback;

    public string PetID => id;

    public void Sleep(bool sleep)
    {
        if (!sleep)
        {
            _goToSleepRoutine?.Kill();
            _goToSleepRoutine = null;
        }

        _states!.SetFlag(IsAwakened, !sleep);
    }

    /// <summary>Waves from its cage until something else happens.</summary>
    public void Hope() => _states!.Enter(Hoping);

    /// <summary>Makes the pet jump for joy. A sleeping pet wakes up for a moment.</summary>
    public void LevelUp()
    {
        bool wasAwake = _states!.Flag(IsAwakened);
        if (!wasAwake && _goToSleepRoutine is null)
        {
            _goToSleepRoutine = Motions.Wait(AwakeForLevelUp, () =>
            {
                _goToSleepRoutine = null;
                Sleep(true);
            }).OwnedBy(this);
        }

        _states.SetFlag(IsAwakened, true);

        // A pet that is opening its mouth for food doesn't jump.
        if (_petReadyToEatCallback is null)
        {
            _states.Enter(Learning);
        }
    }

    /// <summary>Opens the pet's mouth, then calls back with the seconds that the food may take to fly there.</summary>
    public void DoFeed(Action<float> callback)
    {
        bool isWaiting = _petReadyToEatCallback is not null;
        _petReadyToEatCallback += callback;
        if (!isWaiting)
        {
            Sleep(false);
            _states!.Enter(Eating);
        }
    }

    protected override void Created()
    {
        base.Created();
        _states = new FigureStates(Player)
            .Add(Sleeping, "sleep", 0.4f).Add(Idle, "idle").Add(Hoping, "hope", 0.4f)
            .Add(Waking, "wake").Add(Eating, "eat").Add(Learning, "level-up")
            .WhileFlag(IsAwakened, true, Sleeping, Waking)
            .WhileFlag(IsAwakened, false, Idle, Sleeping)
            .AtEnd(Waking, Idle).AtEnd(Eating, Idle).AtEnd(Learning, Idle);
        Player.Heard += Hear;
        _states.Enter(Sleeping);
        Blink();
    }

    private void Hear(string name, float value)
    {
        if (name == "ready-to-eat")
        {
            var callback = _petReadyToEatCallback;
            _petReadyToEatCallback = null;
            callback?.Invoke(value);
        }
    }

    private void Blink() => Motions.Wait(2 + 3 * _random.NextSingle(), () =>
    {
        if (_states!.State == Idle)
        {
            Player.Play("blink", 1, 0);
        }

        Blink();
    }).OwnedBy(this);
}
