namespace HoardQuest.Game.Slot.Bets;

/// <summary>The ladder of bets, and the step that was chosen last, which a change of account doesn't forget.</summary>
public sealed class BetButtons
{
    private int _pointer;

    public static BetButtonState One { get; } = new(1, 0, Animate: false);

    public static BetButtonState Two { get; } = new(2, 0, Animate: false);

    public static BetButtonState Three { get; } = new(3, 0, Animate: false);

    public static BetButtonState Five { get; } = new(5, 50);

    public static BetButtonState Ten { get; } = new(10, 100);

    public static BetButtonState Twenty { get; } = new(20, 200);

    public static BetButtonState Forty { get; } = new(40, 400);

    public static BetButtonState Eighty { get; } = new(80, 800);

    public static BetButtonState OneHundred { get; } = new(100, 1000);

    public static BetButtonState StartState => One;

    private static BetButtonState[] States { get; } = [One, Two, Three, Five, Ten, Twenty, Forty, Eighty, OneHundred];

    public static bool IsAnimateAvailable(long energy) => energy >= Five.MinEnergy;

    /// <summary>The next step up; back to the first where the player can't go on.</summary>
    public BetButtonState NextState(long energy, int villageModelLevel, int unlockBetXNecessaryLevel)
    {
        _pointer = (_pointer + 1) % States.Length;
        var next = States[_pointer];
        bool isLocked = next.MinEnergy > 0 && villageModelLevel < unlockBetXNecessaryLevel;
        if (energy < next.MinEnergy || isLocked)
        {
            _pointer = 0;
        }

        return States[_pointer];
    }

    /// <summary>Steps down by one if the energy no longer covers the present step, and says whether it did.</summary>
    public bool ActualizeState(long energy, out BetButtonState state)
    {
        bool isTooHigh = _pointer > 0 && energy < States[_pointer].MinEnergy;
        if (isTooHigh)
        {
            _pointer--;
        }

        state = States[_pointer];
        return isTooHigh;
    }
}
