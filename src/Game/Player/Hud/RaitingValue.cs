/*
 * Shows the rating as plain digits on a button face and keeps them in step with the player model
 * for as long as the node lives. One subscription writes the text, a second one makes it pop.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using R3;

namespace HoardQuest.Game.Player.Hud;

/// <summary>The player's rating, which can be pressed.</summary>
public sealed class RaitingValue : Button
{
    private static readonly ButtonStyle Counter =
        new ButtonStyle(Pictures.HudCounter, Pictures.HudCounter, Pictures.HudCounter) { Unit = 0.95f, Sinks = 4, FaceIsHigher = 0 }
            .Heard();

    private readonly Label _text = new("") { Font = Fonts.Counter, Place = (42, 14, 142, 64) };
    [Inject] private readonly IPlayerModel _player = null!;

    public RaitingValue()
        : base(Counter, new Picture(Pictures.IconTrophy) { Place = (-38, 6, 80, 80) }) =>
        Face.Add(_text);

    protected override void Created()
    {
        _player.RaitingAmount.Subscribe(rating => _text.Text = rating.ToString(CultureInfo.InvariantCulture)).AddTo(Lifetime);
        // A subscription starts with the current value. Skipping it keeps the number still when
        // the counter first appears.
        _player.RaitingAmount.DistinctUntilChanged().Skip(1).Subscribe(_ => _text.Pop()).AddTo(Lifetime);
    }
}
