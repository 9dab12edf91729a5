using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Stands above the result of a duel, and says in a word how it has ended.</summary>
internal sealed class DuelSign : Node
{
    private const float PopTime = 0.4f;

    public DuelSign(PictureId picture, TextKey title, Place titlePlace) =>
        Children =
        [
            new Picture(picture) { Anchor = Anchor.Stretch },
            new Label(title) { Font = Fonts.Title, FontSize = 82, Place = titlePlace },
        ];

    protected override void Created() => this.ScaleTo(1, PopTime, from: 0.6f).SetEase(Ease.BackOut).OwnedBy(this);
}
