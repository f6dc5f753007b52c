using lumet.tarn.form;

namespace form;

/// <summary>The base of all screens of the game.</summary>
public partial class MyFormBase(int id) : FormBase(id)
{
    public delegate void OnPopMethod(int result);

    /// <summary>Hears of the form's result when it goes.</summary>
    public OnPopMethod? OnPop;
}
