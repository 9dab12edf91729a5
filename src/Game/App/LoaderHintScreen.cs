using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.App;

/// <summary>Tells something useful while the game loads, one line after the other.</summary>
public sealed class LoaderHintScreen : Node
{
    private const float FadeTime = 0.75f;
    private const float HoldTime = 5;

    /// <summary>The font of what the player reads while the game loads.</summary>
    public static readonly FontStyle Words = Fonts.Hint with { Size = 42, Color = new Color(0xFF, 0xFD, 0xF2) };

    private readonly Label _text = new("") { Font = Words, Wraps = true, Place = (40, 12, 840, 148) };
    [Inject] private readonly Lazy<ISettingsRepository> _settingsRepository = null!;
    [Inject] private readonly Random _random = null!;
    private IReadOnlyList<string> _texts = [.. Enumerable.Range(1, 7).Select(number => $"loader.hint.{number}")];
    private bool _isEnable;
    private int _prevHint = -1;

    public LoaderHintScreen()
    {
        Alpha = 0;
        Children = [_text];
    }

    /// <summary>Raised when there is something to read.</summary>
    public event Action? Begun;

    public void HintsIsEnabled() => _isEnable = true;

    public async Task PlayHint()
    {
        if (!_isEnable)
        {
            return;
        }

        if (await _settingsRepository.Value.GetSettingsAsync<InitialSettings>() is { hintsList.Count: > 0 } settings)
        {
            _texts = settings.hintsList;
        }

        if (Exists)
        {
            Begun?.Invoke();
            ShowNext();
        }
    }

    /// <summary>Shows a single line, which stays.</summary>
    public void Say(TextKey key)
    {
        Begun?.Invoke();
        _text.SetKey(key);
        Alpha = 1;
    }

    private void ShowNext()
    {
        // Any but the one before, which is left out by counting past it.
        bool hasOthers = _prevHint >= 0 && _texts.Count > 1;
        int next = _random.Next(hasOthers ? _texts.Count - 1 : _texts.Count);
        _prevHint = hasOthers && next >= _prevHint ? next + 1 : next;
        _text.SetKey(new TextKey(_texts[_prevHint]));
        Motions.Sequence()
            .Append(this.FadeTo(1, FadeTime, from: 0))
            .Wait(HoldTime)
            .Append(this.FadeTo(0, FadeTime, from: 1))
            .OwnedBy(this).OnComplete(ShowNext);
    }
}
