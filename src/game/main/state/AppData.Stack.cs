using lumet.tarn.form;

namespace main;

// The screens on the stack.
public sealed partial class AppData
{
    public bool IsTopForm(FormBase? form) => formMan_.GetTopForm() == form;
    public bool IsTopForm(int formId) => formMan_.GetTopForm()?.GetId() == formId;
    public bool IsTopFormGame() => IsTopForm(FORMID_GAME);
    public bool IsTopSubForm(int subFormType) => formMan_.GetTopForm() is SubForm top && top.type_ == subFormType;

    /// <summary>Puts a form on the stack, right above the form whose update is running.</summary>
    public bool Push(FormBase? form) => form != null && formMan_.Push(formMan_.GetCurrentForm(), form);

    /// <summary>A form that already has a method to call when it closes keeps that one.</summary>
    public bool Push(MyFormBase form, MyFormBase.OnPopMethod? onPop)
    {
        form.OnPop ??= onPop;
        return Push(form);
    }

    public bool PopAllSubForms()
    {
        for (int i = formMan_.GetFormsNum() - 1; i >= 0; i--)
            if (formMan_.GetForm(i).GetId() == FORMID_SUB) formMan_.Pop(formMan_.GetForm(i));
        return true;
    }

    public int CountSubFormNum()
    {
        int count = 0;
        foreach (FormBase form in formMan_.EnumerateForms())
            if (form.GetId() == FORMID_SUB) count++;
        return count;
    }

    public bool IsWindowTypeOf(FormBase? form, int windowType) => form is SubForm menu && menu.winType_ == windowType;
    public bool IsFullScreenForm(FormBase? form) => IsWindowTypeOf(form, WINDOW_FULL);
    public bool ExistsFormInFront(FormBase form, Predicate<FormBase> predicate) => formMan_.ExistsFormInFront(form, predicate);
    public bool ExistsFormInBack(FormBase form, Predicate<FormBase> predicate) => formMan_.ExistsFormInBack(form, predicate);
}
