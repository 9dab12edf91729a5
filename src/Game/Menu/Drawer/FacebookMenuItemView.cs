/*
 * Shows guests a sign-in button with the energy that the settings name and an energy icon that
 * hops. The constructor builds the face with an empty label; Draw fills it and decides whether the
 * button is enabled. Draw follows no changes by itself, so it has to be called again when the
 * profile or the settings have changed. Created starts the hop, which needs nothing from Draw.
 */
using System.Globalization;
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Drawer;

/// <summary>The button with which a guest signs in. It shows the energy that this brings.</summary>
internal sealed class FacebookMenuItemView : Button
{
    private const float HopHeight = 10;
    private const float HopTime = 0.2f;
    /// <summary>
    /// Seconds of rest before each hop. With the way out and back, one round takes 3.6 + 0.2 + 0.2
    /// = 4 seconds.
    /// </summary>
    private const float HopPause = 3.6f;

    private readonly Label _energy;
    private readonly Node _wisp;
    [Inject] private readonly Live<IPlayerModel> _player = null!;
    [Inject] private readonly ProjectBuildSettings _build = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;

    public FacebookMenuItemView()
        : base(Buttons.Blue)
    {
        Face.Children =
        [
            new Picture(Pictures.MenuKey) { Anchor = Anchor.Center, X = -138, Width = 96, Height = 96 },
            _energy = new Label("") { Font = Fonts.Counter, FontSize = 60, Anchor = Anchor.Center, Width = 160, Height = 80 },
            _wisp = new Picture(Pictures.IconEnergy) { Anchor = Anchor.Center, X = 126, Width = 92, Height = 92 },
        ];
    }

    /// <summary>Shows the amount, or hides the button from players who can't sign in or have done so.</summary>
    public void Draw()
    {
        // A profile that is still null doesn't match the pattern, so the button stays off until
        // Draw runs with a guest's profile.
        Enabled = _build.EnabledFacebook && _player.Value.Profile.CurrentValue is { UserType: UserType.Guest };
        _energy.Text = string.Create(CultureInfo.InvariantCulture, $"+{_settings.GetSettings<InitialSettings>().facebookConnectEnergy}");
    }

    protected override void Created() => Motions.Sequence()
        .Wait(HopPause)
        .Append(Motions.To(0, HopHeight, HopTime, y => _wisp.Y = y))
        .Append(Motions.To(HopHeight, 0, HopTime, y => _wisp.Y = y).SetEase(Ease.QuadIn))
        .SetLoops(-1)
        .OwnedBy(this);
}
