/*
 * Runs an endless round of hint lines: each fades in, holds and fades out, and the end of one
 * starts the next. HintsIsEnabled has to come before PlayHint, which otherwise returns at once.
 * Say needs neither and puts up one line at full strength.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Foundation.Overlay;

/// <summary>Tells something useful while the game loads, one line after the other.</summary>
public sealed class LoaderHintScreen : Node
{
    private const float FadeTime = 0.75f;
    private const float HoldTime = 5;

    private readonly Label _text = new("") { Font = Fonts.Hint, Anchor = Anchor.Stretch };
    [Inject] private readonly Live<ISettingsRepository> _settingsRepository = null!;
    /// <summary>
    /// The keys loader.hint.1 to loader.hint.7 serve as long as the settings bring no list, or an
    /// empty one.
    /// </summary>
    private IReadOnlyList<string> _texts = [.. Enumerable.Range(1, 7).Select(number => $"loader.hint.{number}")];
    private bool _isEnable;
    private int _prevHint = -1;

    public LoaderHintScreen()
    {
        Alpha = 0;
        Children = [_text];
    }

    /// <summary>Chooses the hints.</summary>
    public Random Random { get; init; } = new(Environment.ProcessId);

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

        // The node may have gone while the settings were awaited.
        if (Exists)
        {
            ShowNext();
        }
    }

    /// <summary>Shows a single line until the hints begin.</summary>
    public void Say(TextKey key)
    {
        _text.SetKey(key);
        Alpha = 1;
    }

    private void ShowNext()
    {
        int next = Random.Next(_texts.Count);
        // A line drawn twice running gives way to its neighbour: of seven, index 6 after 6 becomes
        // 0. A list of one just repeats. The initial -1 matches no index.
        if (next == _prevHint)
        {
            next = (next + 1) % _texts.Count;
        }

        _prevHint = next;
        _text.SetKey(new TextKey(_texts[next]));
        Motions.Sequence()
            .Append(Motions.To(0, 1, FadeTime, alpha => Alpha = alpha))
            .Wait(HoldTime)
            .Append(Motions.To(1, 0, FadeTime, alpha => Alpha = alpha))
            .OwnedBy(this).OnComplete(ShowNext);
    }
}
