using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>A part of a screen that comes and goes softly. It can be used once it is fully there.</summary>
public class FadingPanel : Node
{
    private Motion? _tween;
    private bool _isShown;

    public FadingPanel() => (Alpha, Enabled, Touchable, FadesAsOne) = (0, false, false, true);

    public float FadeIn { get; init; } = 0.3f;

    public float FadeOut { get; init; } = 0.3f;

    public void Show(bool isShown)
    {
        if (_isShown == isShown)
        {
            return;
        }

        _isShown = isShown;
        _tween?.Kill();
        Touchable = false;
        float seconds = isShown ? FadeIn * (1 - Alpha) : FadeOut * Alpha;
        if (seconds == 0)
        {
            Alpha = isShown ? 1 : 0;
            Settle();
            return;
        }

        Enabled = true;
        _tween = this.FadeTo(isShown ? 1 : 0, seconds).SetEase(Ease.Linear).OwnedBy(this).OnComplete(Settle);
    }

    private void Settle() => (Enabled, Touchable) = (_isShown, _isShown);
}
