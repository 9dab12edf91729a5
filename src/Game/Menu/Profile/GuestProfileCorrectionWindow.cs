/*
 * Lets a guest edit a name and pick a face, and sends both together. The constructor builds the
 * fixed parts; Created adds the face row and fills in the profile, because both need injected
 * objects. The arrows go through Turn, which moves the row and returns to the name field. Confirm
 * checks the name here, then hands it over with the index of the face, and closes the window only
 * after a success.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Motion;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.Player;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Accounts;
using HoardQuest.Protocol.App;

namespace HoardQuest.Game.Menu.Profile;

/// <summary>Lets a guest choose a name and a face. Closing the window changes neither.</summary>
public sealed class GuestProfileCorrectionWindow : PanelWindow<GuestProfileCorrectionWindow>
{
    /// <summary>
    /// Index of the face that is offered if the profile's own isn't in the list, so the list has to
    /// reach that far.
    /// </summary>
    private const int UsualFace = 2;
    private const int Flashes = 10;

    private readonly TextInput _name = new(Pictures.UiField, Pictures.UiFieldActive)
    {
        Font = Fonts.Heading with { Size = 54 },
        Align = TextAlign.Center,
        MaxLength = GuestName.Longest,
        Place = (170, 546, 620, 122),
    };

    private readonly Label _error = new(Texts.ProfileNameErrorText)
    {
        Font = Fonts.Body, Color = Inks.Mistake, Place = (80, 678, 800, 56), Alpha = 0,
    };

    private readonly Button _previous;
    private readonly Button _next;
    private readonly Button _confirm;
    [Inject] private readonly IPlayerModel _player = null!;
    [Inject] private readonly IGuestProfileController _profiles = null!;
    [Inject] private readonly GuestProfileSettings _avatars = null!;
    private string _offered = "";
    private FaceRow _faces = null!;
    private Motion? _flashing;

    public GuestProfileCorrectionWindow()
        : base(height: 960, Texts.ProfileTitle)
    {
        Panel.Children =
        [
            _previous = new Button(Buttons.Round, new Picture(Pictures.IconArrow) { Width = 75, Height = 75, IsFlipped = true })
            {
                Place = (58, 211, 138, 138), Pressed = () => Turn(-1),
            },
            _next = new Button(Buttons.Round, new Picture(Pictures.IconArrow) { Width = 75, Height = 75 })
            {
                Place = (764, 211, 138, 138), Pressed = () => Turn(1),
            },
            new Label(Texts.ProfileNameLabel) { Font = Fonts.Heading, FontSize = 38, Place = (80, 484, 800, 50) },
            _name,
            _error,
            _confirm = new Button(Buttons.Green.Large(), Texts.ProfileConfirm)
            {
                Place = (250, 750, 460, 150), Pressed = () => Confirm().Forget(),
            },
        ];
        // Goes through the button, so that submitting the field and pressing the button take the
        // same path to Confirm.
        _name.Submitted += _ => _confirm.Click();
    }

    protected override void Created()
    {
        base.Created();
        var profile = _player.Profile.CurrentValue;
        // A missing profile doesn't match this pattern and is let through; the window then starts
        // with an empty name and the usual face.
        if (profile is { UserType: not UserType.Guest })
        {
            throw new InvalidOperationException("GuestProfileCorrectionWindow: Invalid call, current user is not Guest!");
        }

        // The index serves as the avatar id later on: GuestProfileController looks it up in the
        // Avatars of the same settings type, so both must see the same order.
        int face = _avatars.Avatars.Index().FirstOrDefault(avatar => avatar.Item == profile?.Avatar, (UsualFace, default)).Index;
        _faces = Panel.Insert(0, new FaceRow(_avatars.Avatars, face) { Place = (80, 148, 800, 264) });
        // Inserted at 0 after the faces, so it comes before them among the children, and both come
        // before the buttons.
        Panel.Insert(0, new Picture(Pictures.ViewDusk) { Place = (70, 122, 820, 316) });
        ShowArrows();
        _offered = profile?.Name ?? "";
        _name.Prefill(_offered);
        AwaitName();
    }

    // The offered name is selected, so that typing replaces it. A name that the player has typed isn't.
    private void AwaitName()
    {
        if (_name.Text == _offered)
        {
            _name.FocusOnAll();
        }
        else
        {
            _name.Focus();
        }
    }

    private void Turn(int step)
    {
        _faces.Choose(_faces.Chosen + step);
        ShowArrows();
        AwaitName();
    }

    /// <summary>
    /// Has to follow each change of the choice. At either end the arrow that would lead out of the
    /// list is disabled.
    /// </summary>
    private void ShowArrows() => (_previous.Enabled, _next.Enabled) = (_faces.HasPrevious, _faces.HasNext);

    private async Task Confirm()
    {
        // The spelling is applied before the check and written back, so what is checked, shown and
        // sent is the same text.
        _name.Text = GuestName.Spell(_name.Text);
        if (!GuestName.IsAllowed(_name.Text))
        {
            _name.Text = "";
            _name.Focus();
            FlashError();
            return;
        }

        // Keeps a second press from sending another request while this one is under way. It is
        // undone only after a refusal, since a success closes the window.
        _confirm.Interactable = false;
        if (await _profiles.ChooseProfileData(_name.Text, _faces.Chosen))
        {
            Close();
        }
        else
        {
            _confirm.Interactable = true;
        }
    }

    private void FlashError()
    {
        _flashing?.Kill();
        // Fades in to 0.75, pulses between 0.75 and 1, then fades out from 0.75. The pulsing has
        // to end at 0.75, or the last fade would begin with a jump; keep that in mind when
        // changing Flashes.
        _flashing = Motions.Sequence()
            .Append(_error.FadeTo(0.75f, 0.25f, from: 0))
            .Append(_error.FadeTo(1, 0.5f, from: 0.75f).SetLoops(Flashes, LoopKind.BackAndForth))
            .Append(_error.FadeTo(0, 0.25f, from: 0.75f))
            .OwnedBy(this);
    }
}
