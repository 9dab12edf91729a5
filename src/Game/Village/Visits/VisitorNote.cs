using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server.Sprites;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Tells in passing who has just been to the player's village. It keeps nobody from playing.</summary>
public sealed class VisitorNote : Node
{
    private const float PopTime = 0.3f;
    private const float TimeToRead = 4;

    // Above windows, below lessons.
    private const int NoteOrder = 2900;

    public VisitorNote(Visitor visitor)
    {
        (Place, Order, Touchable) = ((130, 330, 820, 160), NoteOrder, false);
        Children =
        [
            new Picture(Pictures.WindowRow) { Anchor = Anchor.Stretch },
            new Picture(visitor.Enemy.Icon.CurrentValue ?? GuestProfileSettings.Unknown) { Place = (16, 16, 128, 128) },
            new Label(visitor.Story, visitor.Enemy.Name.CurrentValue) { Font = Fonts.Body, FontSize = 36, Align = TextAlign.Left, Wraps = true, Place = (166, 16, 630, 128) },
        ];
    }

    /// <summary>Comes, stays long enough to be read, and goes.</summary>
    public Sequence Show() =>
        Motions.Sequence()
            .Append(this.ScaleTo(1, PopTime, from: 0).SetEase(Ease.BackOut))
            .Wait(TimeToRead)
            .Append(this.FadeTo(0, PopTime))
            .Call(Destroy)
            .OwnedBy(this);
}
