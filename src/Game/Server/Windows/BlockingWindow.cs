using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Windows;

namespace HoardQuest.Game.Server.Windows;

/// <summary>Tells the player of a problem with the server. It lies above everything, since the game can't go on without one.</summary>
public abstract class BlockingWindow<T> : DialogWindow<T>, IWindowAnalytics
{
    protected BlockingWindow(int order, PictureId art, TextKey title, TextKey text)
        : base(art, title, text, Pictures.WindowCushion, Pictures.WindowLetter) => Order = order;

    protected override (float Scale, float Seconds) Exit => (1, 0);

    protected override bool IsOpenAtOnce => false;
}
