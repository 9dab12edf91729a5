using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Windows;

/// <summary>A landscape as wide as a window's text, with what the window is about in front of it.</summary>
internal sealed class FramedView : Picture
{
    private const float GuideSize = 380;

    /// <summary>Lets the guide stand on the frame's lower edge, her hat above the upper one.</summary>
    private const float GuideHeight = 47;

    public FramedView(PictureId landscape, Picture subject)
        : base(landscape) => (Width, Height, Children) = (800, 308, [subject]);

    /// <summary>The guide on a bright day, in one of her moods.</summary>
    public static FramedView OfGuide(PictureId mood) =>
        new(Pictures.ViewDay, new Picture(mood) { Width = GuideSize, Height = GuideSize, Y = GuideHeight });
}
