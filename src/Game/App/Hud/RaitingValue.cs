using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using R3;

namespace HoardQuest.Game.App.Hud;

/// <summary>The player's rating.</summary>
public sealed class RaitingValue : Node
{
    private readonly Label _text = new("") { Font = Fonts.Counter, Anchor = Anchor.Stretch };
    [Inject] private readonly IPlayerModel _player = null!;

    public RaitingValue()
    {
        Children = [_text];
    }

    protected override void Created() =>
        _player.RaitingAmount.Subscribe(rating => _text.Text = rating.ToString(CultureInfo.InvariantCulture)).AddTo(Lifetime);
}
