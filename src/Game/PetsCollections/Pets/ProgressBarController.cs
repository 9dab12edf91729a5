using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>A bar that takes longer the further it has to fill, and says how much there is and how much it needs.</summary>
public sealed class ProgressBarController : Bar
{
    private const float FullProgressFillTime = 1.75f;

    /// <summary>A change that would be over sooner than this isn't worth a motion.</summary>
    private const float ShortestFillTime = 0.15f;

    private readonly Label _text = new("") { Font = Fonts.Counter, FontSize = 42, Anchor = Engine.Nodes.Anchor.Center, Y = 1 };
    private Motion? _tween;
    private float _maxValue = 1;

    public ProgressBarController()
        : base(Pictures.BarFrame, Pictures.BarFillGold) => Add(_text);

    public void SetValue(float value, float maxValue, bool immediately, Action? reached = null)
    {
        _tween?.Kill();
        float from = Value * maxValue;
        (_maxValue, value) = (Math.Max(1, maxValue), Math.Clamp(value, 0, maxValue));
        float seconds = Math.Abs(value - from) / _maxValue * FullProgressFillTime;
        if (immediately || seconds <= ShortestFillTime)
        {
            Show(value);
            reached?.Invoke();
            return;
        }

        _tween = Motions.To(from, value, seconds, Show).SetEase(Ease.QuadInOut).OwnedBy(this);
        if (reached is not null)
        {
            _tween.OnComplete(reached);
        }
    }

    /// <summary>Runs to the end, for a level that is complete.</summary>
    public void Fill(Action reached) => SetValue(_maxValue, _maxValue, immediately: false, reached);

    /// <summary>Fills the bar and shows a text instead of numbers, since there is nothing more to reach.</summary>
    public void Complete(TextKey text)
    {
        _tween?.Kill();
        Value = 1;
        _text.SetKey(text);
    }

    private void Show(float value)
    {
        Value = value / _maxValue;
        _text.SetText(string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{MathF.Round(value):0}/{_maxValue:0}"));
    }
}
