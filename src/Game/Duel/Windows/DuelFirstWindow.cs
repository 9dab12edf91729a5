/*
 * Builds the invitation panel in the constructor, and fills its row of rewards in Created, once
 * the injected state holder can be read. The play button leads on through Play, which notes the
 * acceptance, closes the windows and opens a DuelWindow with the same settings.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Rewards;
using HoardQuest.Protocol.LiveEvents;

namespace HoardQuest.Game.Duel.Windows;

/// <summary>Invites to the first duel, and shows what it pays.</summary>
public sealed class DuelFirstWindow : ArenaWindow<DuelFirstWindow>
{
    private readonly Row _rewards = new() { Spacing = 16, Anchor = Anchor.Top, Y = -412 };
    [Inject] private readonly FirstStartDuelStateHolder _first = null!;
    [Inject] private readonly IWindowManager _windows = null!;

    public DuelFirstWindow()
        : base(750, 800, Texts.DuelFirstTitle) =>
        Panel.Children =
        [
            new Label(Texts.DuelFirstText) { Font = Fonts.Body, FontSize = 36, Wraps = true, Place = (90, 170, 780, 120) },
            _rewards,
            new Button(Buttons.Green.Large(), Texts.DuelFirstPlay) { Place = (250, 576, 460, 150), Pressed = Play },
        ];

    /// <summary>Whether the player has accepted the invitation.</summary>
    public bool IsAccepted { get; private set; }

    protected override void Created()
    {
        // Without settings the row stays empty, but the button still works: Play hands the null
        // on, and DuelWindow then loads the settings itself.
        if (_first.Settings is not { } settings)
        {
            return;
        }

        // An amount of 0 gets no picture, so the row holds none, one or two items.
        if (settings.FirstTimeEnergy > 0)
        {
            _rewards.Add(new RewardItemView(new RewardItem(ResourceType.Energy, settings.FirstTimeEnergy), 250, 232, Pictures.ShopEnergy1));
        }

        if (settings.FirstTimeMoney > 0)
        {
            _rewards.Add(new RewardItemView(
                new RewardItem(ResourceType.Coins, settings.FirstTimeMoney), 250, 232, Pictures.ShopCoins2, isShort: true));
        }
    }

    private void Play()
    {
        // Set before Close, so that code run by the closing already finds the answer.
        IsAccepted = true;

        // Closed with the others, it would take its darkness along, and the screen would flash.
        Close();
        _windows.CloseAll();
        _windows.Show(new DuelWindow(_first.Settings));
    }
}
