/*
 * Checks when a press on an object in the world counts as a click. A listener called the pit lies
 * in the world of a scene, and the tests press at the middle of the view, where it is seen. Travel
 * of the finger, locks, and a control in the interface above it can each keep the click away. The
 * TouchHelper under test works on the stage's own touches, so its locks also act on the pit.
 */
using HoardQuest.Engine.Hosting;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Touch;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Tests.Foundation.Touch;

public sealed class ClickListenerTests : IDisposable
{
    private static readonly Vector2 Middle = new(540, 960);

    private readonly HeadlessGame _game = new();
    private readonly TouchHelper _touches;
    private readonly Scene _scene;
    private readonly ClickListener _pit = new() { Width = 200, Height = 200 };
    private int _clicks;

    public ClickListenerTests()
    {
        _touches = new TouchHelper(_game.Stage.Touches);
        _scene = new Scene("Village", _game.Container.CreateChild("village"));
        _scene.World.Add(_pit);
        _pit.Clicked += () => _clicks++;
        _game.Stage.Show(_scene);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Up to 8 pixels of travel still make a click, 9 do not.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(8, 1)]
    [InlineData(9, 0)]
    public void Press_that_moves_too_far_is_no_click(float travel, int clicks)
    {
        _game.Drag(Middle, Middle + new Vector2(travel, 0));
        Assert.Equal(clicks, _clicks);
    }

    [Fact]
    public void Locks_keep_the_finger_from_the_world_until_the_last_is_gone()
    {
        int first = _touches.Lock(), second = _touches.Lock();
        _touches.Unlock(first);
        // Unlocking the same lock twice must not release the other one: second still holds, so the
        // click is lost.
        _touches.Unlock(first);
        _game.Click(Middle);
        Assert.Equal((true, 0), (_touches.IsLocked, _clicks));

        // The pit now hears the finger in spite of the lock. GetTouch shows the same split: it
        // reports nothing by default and the pressed finger with ignoreLockers.
        _pit.IgnoreLockers = true;
        _game.Stage.Touches.Press(Middle);
        _game.Step();
        Assert.False(_touches.GetTouch(out _));
        Assert.True(_touches.GetTouch(out var finger, ignoreLockers: true));
        Assert.True(finger.Pressed);
        _game.Stage.Touches.Release(Middle);
        _game.Step();
        Assert.Equal(1, _clicks);

        _touches.Unlock(second);
        Assert.False(_touches.IsLocked);
    }

    [Fact]
    public void Control_above_the_world_takes_the_click()
    {
        // The pointer has to be over the middle first, because the question that follows is about
        // where it is now.
        _game.Stage.Touches.Move(Middle);
        Assert.False(_touches.IsPointerOverUiObject());
        // Covers the middle in the interface, which lies above the world, so the button takes the
        // click and the pit hears nothing.
        _scene.Interface.Add(new Button(Buttons.Green, "SPIN") { Width = 300, Height = 128 });
        Assert.True(_touches.IsPointerOverUiObject());
        _game.Click(Middle);
        Assert.Equal(0, _clicks);
    }
}
