using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Server.Windows;

/// <summary>Tells that talking to the server went wrong. It lies above everything, since nothing works until it is answered.</summary>
public abstract class BlockingWindow<T> : DialogWindow<T>, IWindowAnalytics
{
    protected BlockingWindow(int order, PictureId art, TextKey title, TextKey text)
        : base(art, title, text, Pictures.WindowCushion, Pictures.WindowLetter) => Order = order;

    protected override (float Scale, float Seconds, Ease Ease) Entrance => (0, 0.5f, Ease.QuadOut);
}
