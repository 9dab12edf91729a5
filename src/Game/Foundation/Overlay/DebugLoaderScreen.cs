using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>Shows which stage the loading has reached.</summary>
public interface IDebugLoaderScreen
{
    Label CurrentStageText { get; }
}

/// <summary>Writes the stage in small letters into the corner, for developers.</summary>
public sealed class DebugLoaderScreen : Node, IDebugLoaderScreen
{
    public DebugLoaderScreen()
    {
        Place = (24, 16, 800, 36);
        Alpha = 0.7f;
        Children = [CurrentStageText];
    }

    public Label CurrentStageText { get; } = new() { Font = Fonts.Hint, FontSize = 24, Align = TextAlign.Left, Anchor = Anchor.Stretch };
}
