using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Slot;
using HoardQuest.Game.Village;

namespace HoardQuest.Game.App;

/// <summary>The slot machine, and the village below it; a button on each leads to the other.</summary>
public sealed class MainScene : Scene
{
    private const float TravelTime = 0.7f;

    private readonly Node _screens = new() { Anchor = Anchor.Stretch };
    private Motion? _travel;

    public MainScene(Container container)
        : base("main", container)
    {
        _screens.Add(Machine);
        _screens.Add(Village).Y = -Stage.Height;
        Machine.Add(Way(850, Pictures.IconVillage, Texts.NavVillageCaption, Stage.Height));
        Village.Add(Way(36, Pictures.IconSlots, Texts.NavSlotCaption, 0));
        Interface.Add(_screens);
        Interface.Add(new PlayerPanel());
    }

    public SlotGameView Machine { get; } = new();

    public VillageSketch Village { get; } = new();

    private Node Way(float left, PictureId icon, TextKey caption, float height) => new()
    {
        Place = (left, 1686, 180, 210),
        Children =
        [
            new Button(Buttons.Round, new Picture(icon) { Place = (41, 38, 97, 97) }) { Place = (0, 0, 180, 180), Pressed = () => Travel(height) },
            new Label(caption) { Font = Fonts.Caption, Place = (-20, 168, 220, 40) },
        ],
    };

    private void Travel(float height)
    {
        _travel?.Kill();
        _travel = Container.Resolve<GameLoop>().Motions.To(_screens.Y, height, TravelTime, y => _screens.Y = y).SetEase(Ease.CubicInOut).OwnedBy(_screens);
    }
}
