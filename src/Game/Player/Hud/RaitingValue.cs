using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The player's rating, which can be pressed.</summary>
public sealed class RaitingValue : Button
{
    private static readonly ButtonStyle Counter =
        new ButtonStyle(Pictures.HudCounter, Pictures.HudCounter, Pictures.HudCounter) { Unit = 0.95f, Sinks = 4, FaceIsHigher = 0 }
            .Heard();

    private readonly Label _text = new("") { Font = Fonts.Counter, Place = (42, 14, 142, 64) };
    [Inject] private readonly IPlayerModel _player = null!;
    private long _shown;

    public RaitingValue()
        : base(Counter, new Picture(Pictures.IconTrophy) { Place = (-38, 6, 80, 80) }) =>
        Face.Add(_text);

    /// <summary>Holds a new rating back until the coins that come with it begin to arrive.</summary>
    public bool IsWaiting { get; set; }

    protected override void Created() => Show(_player.RaitingAmount.CurrentValue);

    // Read once a frame, not at the change itself: the code that changes the rating may set IsWaiting right after it.
    protected override void Update()
    {
        long rating = _player.RaitingAmount.CurrentValue;
        if (!IsWaiting && rating != _shown)
        {
            _text.Pop();
            Show(rating);
        }
    }

    private void Show(long rating)
    {
        _shown = rating;
        _text.Text = rating.ToString(CultureInfo.InvariantCulture);
    }
}
