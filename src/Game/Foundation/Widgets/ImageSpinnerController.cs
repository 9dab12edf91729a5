using HoardQuest.Engine.Loop;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Widgets;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A ring of petals that flare up one after the other while something takes its time, also while the game stands still.</summary>
public sealed class ImageSpinnerController : Node
{
    private const int Petals = 8;
    private const float FadeTime = 1.5f;

    private readonly Picture[] _petals = [.. Enumerable.Range(0, Petals).Select(static petal =>
        new Picture(Pictures.OverlayPetal) { Anchor = Anchor.Stretch, Rotation = -360f * petal / Petals })];
    private float _time;

    public ImageSpinnerController() => Children = _petals;

    protected override void Created() => Glow();

    protected override void Update()
    {
        _time += GameLoop.Current.RealDelta;
        Glow();
    }

    // Each petal fades to a third within a second, then flares up again. Until its first turn has come, it waits half faded.
    private void Glow()
    {
        for (int i = 0; i < Petals; i++)
        {
            float start = (float)i / Petals;
            _petals[i].Alpha = 1 - (_time < start ? start : (_time - start) % 1) / FadeTime;
        }
    }
}
