using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Figures;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>A landscape as wide as a window's text, with what the window is about in front of it.</summary>
internal sealed class FramedView : Picture
{
    private const float GuideSize = 380;

    /// <summary>Lets the guide stand on the frame's lower edge, her hat above the upper one.</summary>
    private const float GuideHeight = 47;

    public FramedView(PictureId landscape, Node subject)
        : base(landscape) => (Width, Height, Children) = (PaperSheet.ContentWidth, 308, [subject]);

    /// <summary>A small scene that plays by itself, also while the game stands still.</summary>
    public static FramedView OfScene(PictureId landscape, FigureId scene) =>
        new(landscape, new Figure(scene) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Y = 10, Clip = "idle", InRealTime = true });

    /// <summary>The guide on a bright day, in one of her moods.</summary>
    public static FramedView OfGuide(PictureId mood) =>
        new(Pictures.ViewDay, new Picture(mood) { Width = GuideSize, Height = GuideSize, Y = GuideHeight });
}
