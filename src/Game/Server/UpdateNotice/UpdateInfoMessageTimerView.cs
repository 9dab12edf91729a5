using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Server.UpdateNotice;

/// <summary>What is left of the message when the player has closed it: the time, and a way to read it again.</summary>
public sealed class UpdateInfoMessageTimerView : UpdateInfoView
{
    public UpdateInfoMessageTimerView()
        : base(300, 304, 480, 66) =>
        Children = [OpenButton];

    public Button OpenButton { get; } = new(Buttons.Blue.Small()) { Anchor = Anchor.Stretch };

    protected override Label Timer { get; } = new()
    {
        Font = Fonts.CaptionOnPicture with { Capitals = false }, Anchor = Anchor.Stretch, Width = -40, Height = -16,
    };

    protected override void Created()
    {
        base.Created();
        OpenButton.Face.Add(Timer);
    }

    protected override void EndCountdown() => Timer.SetKey(Texts.UpdateSoonLabel);
}
