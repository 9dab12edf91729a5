using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Touch;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>A window that the player has to answer. While it is there, nothing in the world behind it can be touched.</summary>
public abstract class ModalPopupBase<T>(TextKey? title, PictureId? heading = null, PictureId? panel = null)
    : PanelWindow<T>(title, canClose: false, heading, panel)
{
    [Inject] private readonly Touches _touches = null!;
    private int _lockId;

    protected override void Started() => _lockId = _touches.Lock();

    protected override void Destroyed()
    {
        // A window that was destroyed while it waited to open has never locked anything.
        if (_lockId != 0)
        {
            _touches.Unlock(_lockId);
        }

        base.Destroyed();
    }

    // What it says has to be answered with a button.
    protected override void OnBlendClick()
    {
    }
}
