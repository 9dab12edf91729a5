/*
 * Fades a node in or out when IsShown changes. It starts invisible, disabled and untouchable; the
 * setter runs a tween from the current Alpha, and Settle then makes Enabled and Touchable match
 * IsShown.
 */
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>A part of a screen that comes and goes softly. It can be used once it is fully there.</summary>
public class FadingPanel : Node
{
    private Motion? _tween;

    public FadingPanel() => (Alpha, Enabled, Touchable, FadesAsOne) = (0, false, false, true);

    public float FadeIn { get; init; } = 0.3f;

    public float FadeOut { get; init; } = 0.3f;

    public bool IsShown
    {
        get;
        set
        {
            if (field == value)
            {
                return;
            }

            field = value;
            _tween?.Kill();
            Touchable = false;
            // A fade that turns round halfway takes only its remaining share: hiding at Alpha 0.4
            // with a FadeOut of 0.3 lasts 0.12 seconds.
            float seconds = value ? FadeIn * (1 - Alpha) : FadeOut * Alpha;
            if (seconds == 0)
            {
                Alpha = value ? 1 : 0;
                Settle();
                return;
            }

            Enabled = true;
            _tween = this.FadeTo(value ? 1 : 0, seconds).SetEase(Ease.Linear).OwnedBy(this).OnComplete(Settle);
        }
    }

    private void Settle() => (Enabled, Touchable) = (IsShown, IsShown);
}
