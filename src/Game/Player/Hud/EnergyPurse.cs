using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Widgets;

namespace HoardQuest.Game.Player.Hud;

/// <summary>
/// The player's energy where there is no bar for it, with what a bar couldn't hold. It is counted up or down to every new value.
/// </summary>
public sealed class EnergyPurse : Node
{
    private readonly Label _text = new("") { Font = Fonts.Counter, Anchor = Anchor.Stretch };
    [Inject] private readonly IPlayerModel _player = null!;
    private Motion? _counting;
    private long _goal;
    private long _shown;

    public EnergyPurse() => Children = [_text];

    /// <summary>
    /// Holds a new amount back until the energy that flies to this counter begins to arrive. A count that is already running goes on.
    /// </summary>
    public bool IsWaiting { get; set; }

    /// <summary>Shows what there is without counting, for a number that nobody has seen for a while.</summary>
    public void CatchUp()
    {
        _counting?.Kill();
        _goal = _player.EnergyAmount.CurrentValue;
        Show(_goal);
    }

    protected override void Created() => CatchUp();

    // Read once a frame, not at the change itself: the code that changes the balance may set IsWaiting right after it.
    protected override void Update()
    {
        long amount = _player.EnergyAmount.CurrentValue;
        if (IsWaiting || amount == _goal)
        {
            return;
        }

        if (amount > _shown)
        {
            _text.Pop();
        }

        _goal = amount;
        _counting?.Kill();
        _counting = Motions.Count(_shown, amount, Show).OwnedBy(this);
    }

    private void Show(long amount)
    {
        _shown = amount;
        long most = _player.MaxEnergy.CurrentValue;
        _text.Text = amount > most
            ? StringFormatHelper.ConvertValueToThousedFormat(amount)
            : string.Create(CultureInfo.InvariantCulture, $"{amount}/{most}");
    }
}
