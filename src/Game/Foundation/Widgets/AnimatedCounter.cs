/*
 * Shows a number and counts it up or down in steps, swelling a node at each. Setting Value stops a
 * running count, then either writes the new number at once or replays the one tween, made in
 * Created, from the number on show. Pulse turns the tween's share into the steps due and a scale,
 * and the tween's end writes the exact target. That target is _value, while _currentValue is what
 * is on show.
 */
using System.Globalization;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Localisation;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Foundation.Widgets;

/// <summary>A number that comes to a new value in a few pulses.</summary>
public class AnimatedCounter : Label
{
    public const float PulseTime = 0.2f;

    private long _value;
    /// <summary>
    /// Null until Value is first set. The 0 that Created may write isn't recorded here, so a first
    /// value set later still appears without a count.
    /// </summary>
    private long? _currentValue;
    private Tween? _tween;
    private int _pulses;
    private int _shownPulses;
    private Int128 _next;
    private Int128 _step;
    private Vector2 _initialScale = Vector2.One;

    /// <summary>What pulses in place of the number itself, such as the plate that it stands on.</summary>
    public Node? PulsingNode { get; init; }

    /// <summary>A text round the number, which takes the place of {0}.</summary>
    public string? FormatString { get; set; }

    public float ScaleFactor { get; init; } = 1.2f;

    public int NeedPulseCount { get; set; } = 5;

    public int CapPulseCount { get; init; } = 30;

    public float WaitBeforeAnimation { get; set; }

    public bool AnimateIncrement { get; init; } = true;

    public bool AnimateDecrement { get; init; }

    /// <summary>Writes 12345 as 12.3k.</summary>
    public bool ConvertToSuffixedFormat { get; init; }

    public long ConvertFromValue { get; init; } = 1000;

    public int FloatingDigits { get; init; } = 1;

    /// <summary>Where the number is or is heading. The first value is there at once.</summary>
    public long Value
    {
        get => _value;
        set
        {
            _tween?.Kill();
            if (_currentValue is not { } current || _tween is null)
            {
                ShowAtOnce(value);
                return;
            }

            Pulsing.Stretching = _initialScale;
            var difference = (Int128)value - current;
            // There are no more pulses than whole units to go, so no step rounds to 0: a
            // difference of 3 gives 3 pulses, one of 12 the default 5.
            int pulses = (int)Int128.Min(Int128.Abs(difference), Math.Min(CapPulseCount, Math.Max(1, NeedPulseCount)));
            // The direction is judged against the last target, not the number on show: with 40
            // shown on the way to 100, a new 60 is a decrement.
            if (pulses == 0 || (value > _value && !AnimateIncrement) || (value < _value && !AnimateDecrement))
            {
                ShowAtOnce(value);
                return;
            }

            _value = value;
            // From 100 to 112 the step is 12 / 5 = 2.4, rounded to 2: the pulses show 102 to 110,
            // and the tween's end 112.
            Animate(current, pulses, (Int128)MathF.Round((float)difference / pulses));
        }
    }

    private Node Pulsing => PulsingNode ?? this;

    protected override void Created()
    {
        base.Created();
        _tween = Motions.To(0, 1, 1, Pulse).SetEase(Ease.Linear).OwnedBy(this).OnComplete(() => ShowAtOnce(_value)).Prepare();
        _initialScale = Pulsing.Stretching;
        Write(_currentValue ?? _value);
    }

    /// <summary>Writes the number; a counter with words round it does so in its own way.</summary>
    protected virtual void ShowText(ReadOnlySpan<char> number) => SetText(number);

    private void Animate(Int128 shown, int pulses, Int128 step)
    {
        (_next, _pulses, _step, _shownPulses) = (shown, pulses, step, 0);
        float speed = 1 / (pulses * PulseTime);
        _tween!.SetSpeed(speed).SetDelay(WaitBeforeAnimation * speed).Replay();
    }

    private void Pulse(float share)
    {
        float place = share * _pulses;
        // Catches up on the steps due, the first at share 0. With 5 pulses, share 0.5 is place
        // 2.5, so three are shown by then.
        for (; _shownPulses <= place && _shownPulses < _pulses; _shownPulses++)
        {
            // Rounded steps may lead too far.
            _next = _step > 0 ? Int128.Min(_next + _step, _value) : Int128.Max(_next + _step, _value);
            Show((long)_next);
        }

        // At share 1 the remainder would be 0, which means the full swell, so 1 is given to end at
        // the initial scale.
        float way = share < 1 ? place % 1 : 1;
        Pulsing.Stretching = _initialScale * MathHelper.Lerp(ScaleFactor, 1, way * way);
    }

    private void ShowAtOnce(long value)
    {
        _value = value;
        Show(value);
    }

    private void Show(long value)
    {
        _currentValue = value;
        Write(value);
    }

    private void Write(long value)
    {
        Span<char> text = stackalloc char[StringFormatHelper.LongestNumber];
        var number = ConvertToSuffixedFormat
            ? StringFormatHelper.WriteSuffixed(value, ConvertFromValue, FloatingDigits, text)
            : value.Write(text, "");
        ShowText(string.IsNullOrEmpty(FormatString)
            ? number
            : string.Format(CultureInfo.InvariantCulture, FormatString, number.ToString()));
    }
}
