using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>A window that the player has to answer. Until it leaves, nothing in the world behind it can be touched.</summary>
public abstract class ModalPopupBase<T>(TextKey? title, PictureId? heading = null, PictureId? panel = null)
    : PanelWindow<T>(title, canClose: false, heading, panel)
{
    [Inject] private readonly Touches _touches = null!;
    private int _lockId;

    public override void Activate(bool immediately = false)
    {
        base.Activate(immediately);
        _touches.Unlock(_lockId);
        _lockId = _touches.Lock();
    }

    public override void Deactivate(bool immediately = false)
    {
        base.Deactivate(immediately);
        _touches.Unlock(_lockId);
    }

    protected override void Destroyed()
    {
        _touches.Unlock(_lockId);
        base.Destroyed();
    }

    // What it says has to be answered with a button.
    protected override void OnBlendClick()
    {
    }
}
